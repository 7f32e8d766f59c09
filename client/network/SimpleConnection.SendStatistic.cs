using System.Net.Http.Headers;

namespace Corvane.Network;

// Sends analytics events directly to their service. Used when the connection to the game server can't transfer them.
public partial class SimpleConnection
{
    /// <summary>Sends an event. A rejection is only logged, because it would happen again. If the service doesn't respond, the method throws.</summary>
    public async Task SendStatistic(IStatisticEvent statistic)
    {
        string? address = transport.statisticsUrl, token = transport.statisticsUrlAuthToken;
        using var message = new HttpRequestMessage(HttpMethod.Put, address) { Content = new ByteArrayContent(statistic.Data.ToArray()) };
        message.Content.Headers.ContentType = new MediaTypeHeaderValue("application/json");
        if (!string.IsNullOrEmpty(token))
            message.Headers.TryAddWithoutValidation("authorization", token);
        using var answer = await WebUtils.Client.SendAsync(message);
        // Log the event's text, not its Data, because only the text masks tokens.
        if (!answer.IsSuccessStatusCode)
            Engine.Log.Warning($"{(int)answer.StatusCode} {answer.ReasonPhrase} for {address} with data {statistic}");
    }
}
