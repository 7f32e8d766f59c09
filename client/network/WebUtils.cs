using System.Net;
using System.Net.NetworkInformation;

namespace Corvane.Network;

/// <summary>Sends web requests outside the game's connection.</summary>
public static class WebUtils
{
    /// <summary>The client for most web requests, including those to the analytics service.</summary>
    internal static readonly HttpClient Client = new() { Timeout = TimeSpan.FromSeconds(10) };

    /// <summary>The address of a public server. If it responds to a ping, the device is online. Tests replace it.</summary>
    public static string ProbeAddress { get; set; } = "1.1.1.1";

    /// <summary>Downloads a text. If an attempt fails, tries again, whatever the reason.</summary>
    /// <param name="throwException">Whether to throw an exception if all attempts fail. Otherwise the result is null.</param>
    /// <param name="resendLimit">The maximum number of attempts.</param>
    /// <param name="delay">The seconds to wait after each attempt without a response. A server that responds with an error is asked again immediately.</param>
    public static async Task<string?> Get(string address, bool throwException, int resendLimit = 3, float delay = 0)
    {
        Exception? lastFailure = null;
        for (int attempt = 0; attempt < resendLimit; attempt++)
            try
            {
                string? text = await Download(address);
                if (text != null)
                    return text;
            }
            catch (Exception failure)
            {
                Log.Warning($"Query error ({address}): {failure.Message}");
                lastFailure = failure;
                await Wait.RealSeconds(delay);
            }
        // If no attempt has thrown an exception, the log contains the server's errors.
        if (throwException)
            throw lastFailure ?? new HttpRequestException($"Invalid request {address}");
        return null;
    }

    /// <summary>Returns whether a computer responds to a ping.</summary>
    /// <param name="timeout">The maximum time to wait for the response, in seconds.</param>
    public static async Task<bool> Ping(string address, float timeout = 2)
    {
        try
        {
            using var ping = new Ping();
            var reply = await ping.SendPingAsync(address, TimeSpan.FromSeconds(timeout));
            return reply.Status == IPStatus.Success;
        }
        catch (Exception failure) when (failure is PingException or PlatformNotSupportedException)
        {
            // Some systems don't allow programs to send pings.
            return false;
        }
    }

    public static async Task<bool> HasInternetConnection() => App.Platform.Device.IsOnline && await Ping(ProbeAddress);

    /// <summary>Downloads a text in one attempt. Returns null if the server responds with an error, which is only logged.</summary>
    static async Task<string?> Download(string address)
    {
        using var answer = await Client.GetAsync(address);
        string text = await answer.Content.ReadAsStringAsync();
        if (answer.StatusCode == HttpStatusCode.OK)
        {
            Log.Info($"Query success ({address}):\n{text}");
            return text;
        }
        Log.Warning($"Query {address} code:{(int)answer.StatusCode} result:{answer.ReasonPhrase}");
        return null;
    }
}
