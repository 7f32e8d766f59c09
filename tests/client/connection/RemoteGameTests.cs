using System.Diagnostics;
using System.Text;
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class RemoteGameTests : IDisposable
{
    readonly ClusterInfo[] _clusters = AppVersion.App.Clusters;
    readonly string _folder = Directory.CreateTempSubdirectory("remote").FullName;
    readonly TestApp _app;

    public RemoteGameTests()
    {
        GameProcess.Prepare();
        _app = TestApp.Start(new() { Draws = false });
    }

    public void Dispose()
    {
        AppVersion.App.Clusters = _clusters;
        _app.Await(Connection.Disconnect(resetProfile: true));
        _app.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>The whole way: the announcement of the servers, the choice of one, its socket, the login and the game.</summary>
    [Fact]
    public void APlayerOfARemoteServerFindsTheirProfileAgain()
    {
        using var server = Process.Start(new ProcessStartInfo("dotnet", ["exec", typeof(RemoteServer).Assembly.Location, _folder]) { RedirectStandardInput = true, RedirectStandardOutput = true })!;
        string address = server.StandardOutput.ReadLine()!;
        using var announcement = LoopbackServer.OfPages((200, $$"""
            { "stands": [{
                "name": "Main",
                "endpoints": [{ "name": "game", "route": "ws://{{address}}" }],
                "versions": [{ "id": "p", "version": { "value": "{{AppVersion.App.Version}}", "pipeline": {{AppVersion.App.Pipeline}} } }]
            }] }
            """));
        AppVersion.App.Clusters = [new() { Type = ServerType.Remote, AnnounceURL = $"http://{announcement.Address}" }];
        _app.Await(Initialization.LoadConfigs());
        _app.Await(Connection.Initialize());
        Assert.True(Connection.ServerVersion!.IsRemote);

        _app.Await(Connection.Connect());
        _app.Await(new Status.UpdateNickname { nickname = "Ada" }.WaitForServerApprove());
        var reconnect = EventManager.Instance.Wait<GameConnection.Reconnect>();
        _app.Await(Connection.Reconnect());
        _app.Await(reconnect);
        _app.Await(Connection.Disconnect());
        _app.Await(Connection.Connect());
        Assert.Equal("Ada", Status.InstanceReadonly.nickname);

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
            while (!request.EndsWith("} }"))
                request += Encoding.UTF8.GetString(buffer, 0, await stream.ReadAsync(buffer, ending));
            await LoopbackServer.Write(stream, "HTTP/1.1 500 Broken\r\nContent-Length: 0\r\n\r\n");
        });
        var connection = new SimpleConnection(new ClientNetworkTransport<CorvanePackageProperties>("ws://nowhere.invalid", $"http://{service.Address}/events", "p"));
        _app.Await(connection.SendStatistic(AnalyticsEvent.Reconnect(2, 1)));
        Assert.StartsWith("PUT /events ", request);
        Assert.Contains("Content-Type: application/json\r\n", request);
        Assert.DoesNotContain("authorization", request, StringComparison.OrdinalIgnoreCase);
        Assert.Contains("""{ "event" : "stat.events", "data" : {""", request);
    }
}
