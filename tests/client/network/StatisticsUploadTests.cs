/*
 * A raw TCP callback captures the HTTP request that SimpleConnection sends for an analytics event,
 * so the test can check its method, path, headers and body as plain text.
 */
using System.Text;

namespace Corvane.Client.Tests;

public sealed class StatisticsUploadTests
{
    /// <summary>Checks the content of the HTTP request. The service responds with an error, which the client only logs.</summary>
    [Fact]
    public void AnalyticsEventIsSentAsADocument()
    {
        using var game = new WindowlessGame();
        string request = "";
        using var service = new LoopbackServer(async (stream, ending) =>
        {
            byte[] buffer = new byte[4096];
            // A request can arrive in several pieces, so reading goes on until the two closing
            // braces of the nested document. The response is written only afterwards, so the text
            // is complete when the assertions run.
            while (!request.EndsWith("} }"))
                request += Encoding.UTF8.GetString(buffer, 0, await stream.ReadAsync(buffer, ending));
            await LoopbackServer.Write(stream, "HTTP/1.1 500 Broken\r\nContent-Length: 0\r\n\r\n");
        });
        var connection = new SimpleConnection(
            new ClientNetworkTransport<CorvanePackageProperties>("ws://nowhere.invalid", $"http://{service.Address}/events", "p"));
        game.App.Await(connection.SendStatistic(AnalyticsEvent.Reconnect(2, 1)));
        Assert.StartsWith("PUT /events ", request);
        Assert.Contains("Content-Type: application/json\r\n", request);
        Assert.DoesNotContain("authorization", request, StringComparison.OrdinalIgnoreCase);
        // The match includes the spaces around the colons, so it depends on the serializer's exact
        // layout.
        Assert.Contains("""{ "event" : "stat.events", "data" : {""", request);
    }
}
