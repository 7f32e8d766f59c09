using System.Net.Http.Headers;

namespace Corvane.Network;

/// <summary>The way of an event to the statistics service when the game's connection can't carry it.</summary>
static class StatisticsUpload
{
    /// <summary>A refusal is only logged: the same event would be refused again. Without any answer it fails.</summary>
    public static async Task Send(string address, string? token, IStatisticEvent statistic)
    {
        using var message = new HttpRequestMessage(HttpMethod.Put, address) { Content = new ByteArrayContent(statistic.Data.ToArray()) };
        message.Content.Headers.ContentType = new MediaTypeHeaderValue("application/json");
        if (!string.IsNullOrEmpty(token))
            message.Headers.TryAddWithoutValidation("authorization", token);
        using var answer = await WebUtils.Client.SendAsync(message);
        // The event's own text, since the body may hold tokens.
        if (!answer.IsSuccessStatusCode)
            Log.Warning($"{(int)answer.StatusCode} {answer.ReasonPhrase} for {address} with data {statistic}");
    }
}
