/*
 * Connects a windowless game to real sockets on this machine: once to a complete backend in a
 * child process, once to a stub that records one statistics request. For the backend, the child
 * prints its address, a local page announces it, and the game finds the server through that page.
 * The cluster list is shared by the whole process, so it is saved at construction and put back in
 * Dispose.
 */
using System.Diagnostics;
using System.Text;
using Corvane.Modules;

namespace Corvane.Client.Tests;

public sealed class RemoteGameTests : IDisposable
{
    readonly ClusterInfo[] _clusters = AppVersion.App.Clusters;
    readonly string _folder = Directory.CreateTempSubdirectory("remote").FullName;
    readonly WindowlessGame _game = new();

    public void Dispose()
    {
        AppVersion.App.Clusters = _clusters;
        _game.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>The whole way: the announcement of the servers, the choice of one, its socket, the login and the game.</summary>
    [Fact]
    public void APlayerOfARemoteServerFindsTheirProfileAgain()
    {
        // Executes the assembly that contains RemoteServer as a program. Its output carries the
        // address, and its input keeps it running.
        using var server = Process.Start(new ProcessStartInfo("dotnet", ["exec", typeof(RemoteServer).Assembly.Location, _folder]) { RedirectStandardInput = true, RedirectStandardOutput = true })!;
        // Blocks until the child is listening, so the announcement never names a socket that isn't
        // open yet.
        string address = server.StandardOutput.ReadLine()!;
        using var announcement = LoopbackServer.OfPages((200, $$"""
            { "stands": [{
                "name": "Main",
                "endpoints": [{ "name": "game", "route": "ws://{{address}}" }],
                "versions": [{ "id": "p", "version": { "value": "{{AppVersion.App.Version}}", "pipeline": {{AppVersion.App.Pipeline}} } }]
            }] }
            """));
        AppVersion.App.Clusters = [new() { Type = ServerType.Remote, AnnounceURL = $"http://{announcement.Address}" }];
        _game.Connect();
        Assert.True(Connection.ServerVersion!.IsRemote);
        _game.App.Await(new Status.UpdateNickname { nickname = "Ada" }.WaitForServerApprove());
        _game.Reconnect();
        _game.App.Await(Connection.Disconnect());
        _game.Connect();
        Assert.Equal("Ada", Status.InstanceReadonly.nickname);

        // The end of its input makes the child stop. Waiting for its exit matters because Dispose
        // then deletes the folder it works in.
        server.StandardInput.Close();
        server.WaitForExit();
    }

    /// <summary>A refusal is only logged: the same event would be refused again.</summary>
    [Fact]
    public void AnEventGoesToTheStatisticsServiceAsADocument()
    {
        string request = "";
        using var service = new LoopbackServer(async (stream, ending) =>
        {
            byte[] buffer = new byte[4096];
            // The request can arrive in pieces, so reading goes on until the text ends with the
            // two closing braces of the nested document.
            while (!request.EndsWith("} }"))
                request += Encoding.UTF8.GetString(buffer, 0, await stream.ReadAsync(buffer, ending));
            await LoopbackServer.Write(stream, "HTTP/1.1 500 Broken\r\nContent-Length: 0\r\n\r\n");
        });
        // The socket address can't be resolved, so the event can only arrive through the HTTP
        // address.
        var connection = new SimpleConnection(new ClientNetworkTransport<CorvanePackageProperties>("ws://nowhere.invalid", $"http://{service.Address}/events", "p"));
        _game.App.Await(connection.SendStatistic(AnalyticsEvent.Reconnect(2, 1)));
        Assert.StartsWith("PUT /events ", request);
        Assert.Contains("Content-Type: application/json\r\n", request);
        Assert.DoesNotContain("authorization", request, StringComparison.OrdinalIgnoreCase);
        Assert.Contains("""{ "event" : "stat.events", "data" : {""", request);
    }
}
