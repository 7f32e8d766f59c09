using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests how the client's events reach the analytics service. The events are numbered, so that the tests notice lost and repeated ones.</summary>
public sealed partial class StatisticsTests : IDisposable
{
    readonly WindowlessGame _game = new();
    readonly List<string> _log = [];
    readonly TimeSpan _maxWait = SafeFile.MaxWait;

    public StatisticsTests() => Log.Written += Keep;

    /// <summary>The numbers of all events that the server has passed on to its analytics, from the first to the last.</summary>
    IEnumerable<int> Received => Lines("[ANALYTICS] ").Select(line => int.Parse(EventNumber().Match(line).Groups[1].Value));

    static string WaitingEvents => Path.Combine(App.Platform.DataFolder, "analyticsEvents");

    public void Dispose()
    {
        Log.Written -= Keep;
        SafeFile.MaxWait = _maxWait;
        _game.Dispose();
    }

    [Fact]
    public void EventsWithoutAConnectionAreSentLaterInTheirOrder()
    {
        Track(0, 700);
        Pause();
        Track(700, 1100);
        Pause();
        // Simulates a game that was killed while it was writing another event.
        File.AppendAllBytes(WaitingEvents, [40, 0, 0, 0, 4]);
        Restart();
        Track(1100, 1101);
        Pause();
        Restart();

        AnalyticsExt.TrackPending();
        _game.Connect();
        _game.App.Until(() => !File.Exists(WaitingEvents));
        _game.App.Advance(1);
        Assert.Equal(Enumerable.Range(0, 1101), Received);
        Assert.Equal(3, Lines("[NET] ").Count(line => line.Contains(">>> Status.TrackEvents")));
        Track(1101, 1102);
        _game.App.Until(() => Received.Last() == 1101);
        Pause();
        Assert.False(File.Exists(WaitingEvents));
    }

    /// <summary>Another program locks the file, first during play, and then for so long that the game starts without it.</summary>
    [Fact]
    public void LockedFileDelaysItsEventsButNotTheGame()
    {
        Track(0, 1);
        Pause();
        using (new FileStream(WaitingEvents, FileMode.Open, FileAccess.Read, FileShare.None))
        {
            Track(1, 2);
            // The game is being played, so it must not wait for the file.
            Assert.Equal(0, FileRetries.Count(Pause));
        }
        Pause();
        using (new FileStream(WaitingEvents, FileMode.Open, FileAccess.Read, FileShare.None))
        {
            SafeFile.MaxWait = TimeSpan.FromSeconds(.1);
            Restart();
            Track(2, 3);
            Assert.Equal(0, FileRetries.Count(Pause));
        }
        Pause();
        Restart();

        AnalyticsExt.TrackPending();
        _game.Connect();
        _game.App.Until(() => !File.Exists(WaitingEvents));
        Assert.Equal([0, 1, 2], Received.Order());
    }

    /// <summary>The client can't know whether the server has received an unconfirmed event, so it sends the event again.</summary>
    [Fact]
    public void UnconfirmedEventsAreSentAgainAfterALostConnection()
    {
        _game.Connect();
        Track(0, 3);
        _game.Reconnect(() =>
        {
            _game.App.Until(() => Connection.Current!.RequestsCount > 0);
            Connection.Reconnect().Forget();
        });
        Track(3, 4);
        _game.App.Until(() => Received.Contains(3));
        Assert.Equal([0, 1, 2, 3], Received.TakeLast(4));
    }

    /// <summary>The server doesn't respond to the login, so the client sends each event directly to the analytics service.</summary>
    [Fact]
    public void EventsBeforeTheLoginAreSentDirectly()
    {
        _game.Connect();
        Analytics.InitWithProfile(Profile.current!);
        string player = Profile.current!.id!;
        _game.App.Await(Connection.Disconnect(resetProfile: true));

        Queue<string> answers = new(["", "500 Broken", "200 OK", "200 OK"]);
        var told = new List<string>();
        using var statistics = new LoopbackServer(async (stream, ending) =>
        {
            byte[] buffer = new byte[4096];
            string request = "";
            while (!request.EndsWith("} }"))
                request += Encoding.UTF8.GetString(buffer, 0, await stream.ReadAsync(buffer, ending));
            lock (told)
                told.Add(request);
            if (answers.Dequeue() is { Length: > 0 } answer)
                await LoopbackServer.Write(stream, $"HTTP/1.1 {answer}\r\nContent-Length: 0\r\nConnection: close\r\n\r\n");
        });
        using var server = LoopbackServer.OfSockets((_, ending) => Task.Delay(Timeout.Infinite, ending));
        using var announcement = LoopbackServer.OfPages((200, JsonSerializer.Serialize(new ClientNetworkTransport<CorvanePackageProperties>.AnnounceRoot
        {
            stands =
            [
                new()
                {
                    name = "Tests",
                    endpoints =
                    [
                        new() { name = "game", route = $"ws://{server.Address}/game" },
                        new() { name = "statistic", route = $"http://{statistics.Address}/events" }
                    ],
                    versions = [new() { id = "package", version = new() { value = AppVersion.App.Version, pipeline = AppVersion.App.Pipeline } }],
                },
            ],
        })));
        var clusters = AppVersion.App.Clusters;
        AppVersion.App.Clusters = [new() { Type = ServerType.Remote, AnnounceURL = $"http://{announcement.Address}/" }];
        try
        {
            _game.App.Await(Connection.Initialize());
            _ = Connection.Connect();
            Track(0, 1);
            _game.App.Until(() => Lines("<b><color=red>Send analytic failed").Any());
            Track(1, 3);
            _game.App.Until(() => answers.Count == 0);
        }
        finally
        {
            AppVersion.App.Clusters = clusters;
        }
        // The service hasn't responded to the first event, so the client has sent it again. Events that the service refuses aren't sent again.
        Assert.Equal([0, 0, 1, 2], told.Select(request => int.Parse(EventNumber().Match(request).Groups[1].Value)));
        Assert.All(told, request => Assert.Contains($"\"player_id\" : \"{player}\"", request));
        Assert.Matches("""
            "platform" : "\w+", "session_id" : "\w*", "uuid" : "[-0-9a-f]{36}" } }$
            """, told[0]);
    }

    void Track(int from, int to)
    {
        for (int number = from; number < to; number++)
            AnalyticsEvent.ShowRateUs(number).ClientTrack();
    }

    void Pause()
    {
        _game.App.Minimise();
        _game.App.Restore();
    }

    /// <summary>Removes the queue of events from memory, as if the game had been killed. Saved events remain.</summary>
    static void Restart() => Utils.GetGlobalScript<AnalyticsQueue>().DestroyComponent();

    void Keep(LogEntry entry)
    {
        lock (_log)
            _log.Add(entry.Message);
    }

    List<string> Lines(string start)
    {
        lock (_log)
            return _log.FindAll(line => line.StartsWith(start) && (start != "[ANALYTICS] " || line.Contains(nameof(DetailType.ShowRateUs))));
    }

    [GeneratedRegex("amount\"? [:=] (\\d+)")]
    private static partial Regex EventNumber();
}
