using System.Net.Http.Headers;

namespace Corvane.Network;

/// <summary>Sends events to the analytics service when the connection to the game server can't be used for this.</summary>
static class StatisticsUpload
{
    /// <summary>Sends an event. A rejection is only logged, because it would happen again. If the service doesn't respond, the method throws.</summary>
    public static async Task Send(string address, string? token, IStatisticEvent statistic)
    {
        using var message = new HttpRequestMessage(HttpMethod.Put, address) { Content = new ByteArrayContent(statistic.Data.ToArray()) };
        message.Content.Headers.ContentType = new MediaTypeHeaderValue("application/json");
        if (!string.IsNullOrEmpty(token))
            message.Headers.TryAddWithoutValidation("authorization", token);
        using var answer = await WebUtils.Client.SendAsync(message);
        // Log the event's text, not its Data, because only the text masks tokens.
        if (!answer.IsSuccessStatusCode)
            Log.Warning($"{(int)answer.StatusCode} {answer.ReasonPhrase} for {address} with data {statistic}");
    }
}
