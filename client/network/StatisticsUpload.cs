using System.Net.Http.Headers;

namespace Corvane.Network;

/// <summary>The way of an event to the statistics service when the game's connection can't carry it.</summary>
static class StatisticsUpload
{
    /// <summary>What doesn't arrive is only logged, and nobody sends it again.</summary>
    public static async Task Send(string address, string? token, IStatisticEvent statistic)
    {
        using var message = new HttpRequestMessage(HttpMethod.Put, address) { Content = new ByteArrayContent(statistic.Data.ToArray()) };
        message.Content.Headers.ContentType = new MediaTypeHeaderValue("application/json");
        if (!string.IsNullOrEmpty(token))
            message.Headers.TryAddWithoutValidation("authorization", token);
        try
        {
            using var answer = await WebUtils.Client.SendAsync(message);
            answer.EnsureSuccessStatusCode();
        }
        catch (Exception failure) when (failure is HttpRequestException or TaskCanceledException)
        {
            // The event's own text, since the body may hold tokens.
            Log.Warning($"{failure.Message} for {address} with data {statistic}");
        }
    }
}
