/*
 * Each test serves a JSON announcement from a LoopbackServer and checks which server an AppVersion
 * picks from it. Package turns shorthand into JSON, Stand and Announce wrap the result, and Build
 * points a client at the servers that deliver it. Choose then runs the discovery in the test app
 * and reduces its outcome to one string, so a chosen server and a failure can be compared alike.
 * WebUtils.ProbeAddress is static state: the constructor replaces it and Dispose puts it back.
 */
using System.Text.Json;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests which server a client with version 1.0 and build 10 chooses.</summary>
public sealed class ServerDiscoveryTests : IDisposable
{
    /// <summary>
    /// These fragments start with a comma because they are appended to a package's shorthand, which
    /// Package splits at its first comma.
    /// </summary>
    const string HasBundles = """, "properties": { "ANDROID_BUNDLE": "f00d" }""";
    /// <summary>
    /// Announce sets the server's time to 200, so this window from 100 to 150 is already over. The
    /// package still counts as closed, because currentMaintenance names it.
    /// </summary>
    const string Closed = """, "currentMaintenance": "m", "maintenance": [{ "id": "m", "startUnixTime": 100, "endUnixTime": 150 }]""";
    /// <summary>
    /// The start, 201, is one second after the announced server time of 200, so the package is
    /// still open.
    /// </summary>
    const string ClosedLater = """, "currentMaintenance": "m", "maintenance": [{ "id": "m", "startUnixTime": 201 }]""";

    /// <summary>
    /// Field initializers run before the constructor's body, so _probe holds the address from
    /// before the constructor replaces it.
    /// </summary>
    readonly TestApp _app = TestApp.Start(new() { Draws = false });
    readonly string _probe = WebUtils.ProbeAddress;

    // Names that end with ".invalid" never exist, so the client seems to be offline.
    public ServerDiscoveryTests() => WebUtils.ProbeAddress = "nowhere.invalid";

    /// <summary>A description, the announced packages and the expected result. Packages are written as "version#build alias", then other properties.</summary>
    public static TheoryData<string, string[], string> Outcomes => new()
    {
        { "the newest of the same version", ["1.0#11 a" + HasBundles, "1.0#12 b" + HasBundles, "2.0#50 c" + HasBundles], "1.0#12 b" },
        { "the first of equal ones", ["1.0#10 a", "1.0#10 b"], "1.0#10 a" },
        { "without bundles only the same build", ["1.0#10 a", "1.0#12 b"], "1.0#10 a" },
        { "hidden ones are for the sandbox", ["1.0#10 a", "1.0#10 b, \"isHidden\": true"], "1.0#10 a" },
        { "maintenance ends when it is no longer named", ["1.0#10 a" + Closed], "Maintenance" },
        { "maintenance has yet to begin", ["1.0#10 a" + ClosedLater], "1.0#10 a" },
        { "maintenance that nobody planned", ["1.0#10 a, \"currentMaintenance\": \"now\""], "Maintenance" },
        { "only other versions", ["2.0#50 a" + HasBundles, "1.0.1#51 b" + HasBundles], "UpdateRequired" },
        { "only what is hidden", ["1.0#10 a, \"isHidden\": true"], "ServerNotSpecified" },
        { "nothing", [], "ServerNotSpecified" },
    };

    [Theory, MemberData(nameof(Outcomes))]
    public void ServerIsChosenByItsAnnouncedPackages(string _, string[] packages, string expected)
    {
        using var announcement = LoopbackServer.OfPages((200, Announce(Stand("Main", packages))));
        Assert.Equal(expected, Choose(Build(announcement)));
    }

    /// <summary>No server is announced. If the player is online, the servers must be under maintenance. Otherwise the connection may be the reason.</summary>
    [Fact]
    public void MissingServersMeanMaintenanceOnlyIfThePlayerIsOnline()
    {
        using var announcement = LoopbackServer.OfPages((200, Announce()));
        // Whether this probe succeeds can depend on the machine. The test therefore asks the
        // client first, and derives the expected result from that answer.
        WebUtils.ProbeAddress = "127.0.0.1";
        bool isOnline = _app.Await(WebUtils.HasInternetConnection());
        Assert.Equal(isOnline ? "Maintenance" : "ServerNotSpecified", Choose(Build(announcement)));
    }

    [Fact]
    public void StandIsChosenByNameIfItHasAnAddress()
    {
        // Replace changes only the endpoint's name in the third stand, from "game" to "Game". The
        // stand can still be found by name, but has no endpoint called "game", hence
        // ServerNotSpecified below. Stand names, in contrast, match in any case: "tEST" finds
        // "Test".
        using var announcement = LoopbackServer.OfPages((200, Announce(
            Stand("Main", ["1.0#10 main"]), Stand("Test", ["1.0#10 test"]), Stand("Closed", ["1.0#10 closed"]).Replace("game", "Game"))));
        var build = Build(announcement);
        Assert.Equal("1.0#10 main", Choose(build));
        build.DevStand = "tEST";
        Assert.Equal("1.0#10 test", Choose(build));
        build.DevStand = "Closed";
        Assert.Equal("ServerNotSpecified", Choose(build));
        // With DevStand empty again, the stand named by the cluster decides.
        build.DevStand = "";
        build.Clusters[0].Stand = "test";
        Assert.Equal("1.0#10 test", Choose(build));
    }

    [Fact]
    public void ClusterThatDoesntRespondIsTriedAgainAndThenSkipped()
    {
        // Four errors and then a valid page mean that only the fifth attempt succeeds. The broken
        // server comes first in the list and fails each time, so the client has to get past it.
        using var slow = LoopbackServer.OfPages((500, ""), (500, ""), (500, ""), (500, ""), (200, Announce(Stand("Main", ["1.0#10 a"]))));
        using var broken = LoopbackServer.OfPages((500, "{}"));
        var build = Build(broken, slow);
        build.Clusters = [.. build.Clusters, new() { Type = ServerType.Remote, AnnounceURL = $"http://{LoopbackServer.ClosedAddress()}" }];
        Assert.Equal("1.0#10 a", Choose(build));
        // Each response closes its connection, so Served equals the number of attempts: five for
        // either server.
        Assert.Equal((5, 5), (broken.Served, slow.Served));
    }

    [Fact]
    public void UnreadableAnnouncementThrows()
    {
        // Choose doesn't catch JsonException, so it reaches the assertion instead of becoming a
        // result string.
        using var announcement = LoopbackServer.OfPages((200, "<html>"));
        Assert.Throws<JsonException>(() => Choose(Build(announcement)));
    }

    [Fact]
    public void BuiltInServerIsUsedWithoutRemoteClusters()
    {
        var choice = _app.Await(AppVersion.App.GetServerConfiguration());
        Assert.Equal((ServerType.Embed, false, null), (choice.serverInfo.ServerType, choice.remoteBundles, choice.profile));
    }

    [Fact]
    public void VersionTextNamesBuildAndServer()
    {
        var build = new AppVersion { Version = "1.2.3", Pipeline = 456, Flags = AppVersion.BuildFlags.Chinese };
        AppVersion.IsSandbox = true;
        Assert.Equal("1.2.3-456-cn-sbx", build.GetFullVersion());
        // A remote server adds "-sl" and its own package's pipeline, 789, while the client's 456
        // stays in front. An embedded server adds only "-embed".
        build.Server = new() { ServerType = ServerType.Remote, Package = new() { version = new() { pipeline = 789 } } };
        Assert.Equal("1.2.3-456-cn-sbx-sl789", build.GetFullVersion());
        build.Server = new() { ServerType = ServerType.Embed };
        Assert.Equal("1.2.3-456-cn-sbx-embed", build.GetFullVersion());
    }

    public void Dispose()
    {
        WebUtils.ProbeAddress = _probe;
        _app.Dispose();
    }

    static AppVersion Build(params LoopbackServer[] announcements) => new()
    {
        Version = "1.0",
        Pipeline = 10,
        Clusters = [.. announcements.Select(server => new ClusterInfo { Type = ServerType.Remote, AnnounceURL = $"http://{server.Address}/" })],
    };

    /// <summary>Returns the name of the server that the client chooses, or the error if it finds none.</summary>
    string Choose(AppVersion build)
    {
        // Only these two kinds of failure are expected outcomes. A SharedLogicException yields its
        // error type, such as "UpdateRequired", and ServerNotSpecified yields its class name.
        // Other exceptions fail the test or are asserted by it.
        try
        {
            return _app.Await(build.GetServerConfiguration(), limit: 60).serverInfo.ShortName;
        }
        catch (SharedLogicException failure)
        {
            return failure.errorType.ToString();
        }
        catch (Connection.ServerNotSpecified failure)
        {
            return failure.GetType().Name;
        }
    }

    /// <summary>
    /// The maintenance constants are chosen around this serverUnixTime of 200, so change them
    /// together.
    /// </summary>
    static string Announce(params string[] stands) => $$"""{ "Stands": [{{string.Join(", ", stands)}}], "serverUnixTime": 200, "motto": "hello" }""";

    static string Stand(string name, string[] packages) =>
        $$"""{ "name": "{{name}}", "endpoints": [{ "name": "game", "route": "ws://host" }], "versions": [{{string.Join(", ", packages.Select(Package))}}] }""";

    static string Package(string text)
    {
        // The limit of 2 keeps later commas inside the extra properties. For example, 1.0#10 a,
        // "isHidden": true gives value "1.0", pipeline 10 and alias "a", and the rest follows the
        // version object unchanged.
        string[] words = text.Split(',', 2);
        string[] version = words[0].Split('#', ' ');
        return $$"""{ "version": { "value": "{{version[0]}}", "pipeline": {{version[1]}}, "alias": "{{version[2]}}" }{{(words.Length > 1 ? "," + words[1] : "")}} }""";
    }
}
