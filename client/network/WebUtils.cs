using System.Net;
using System.Net.NetworkInformation;

namespace Corvane.Network;

/// <summary>Downloads texts, and checks whether the device is online. Both are independent of the game's connection to its server.</summary>
public static class WebUtils
{
    /// <summary>The client for most web requests, including those to the analytics service.</summary>
    internal static readonly HttpClient Client = new() { Timeout = TimeSpan.FromSeconds(10) };

    /// <summary>The address of a public server. If it responds to a ping, the device is online. Tests replace it.</summary>
    public static string ProbeAddress { get; set; } = "1.1.1.1";

    /// <summary>Downloads a text. If an attempt fails, tries again, whatever the reason.</summary>
    /// <param name="throwException">Whether to throw an exception if all attempts fail, instead of returning null. No caller uses this at present.</param>
    /// <param name="resendLimit">The maximum number of attempts.</param>
    /// <param name="delay">The seconds to wait after each attempt without a response. A server that responds with an error is asked again immediately.</param>
    public static async Task<string?> Get(string address, bool throwException, int resendLimit = 3, float delay = 0)
    {
        // This exception remains if the server has only responded with errors, which are in the log.
        Exception reason = new HttpRequestException($"Invalid request {address}");
        for (int attempt = 0; attempt < resendLimit; attempt++)
            try
            {
                using var answer = await Client.GetAsync(address);
                string text = await answer.Content.ReadAsStringAsync();
                if (answer.StatusCode == HttpStatusCode.OK)
                {
                    Log.Info($"Query success ({address}):\n{text}");
                    return text;
                }
                Log.Warning($"Query {address} code:{(int)answer.StatusCode} result:{answer.ReasonPhrase}");
            }
            catch (Exception failure)
            {
                Log.Warning($"Query error ({address}): {failure.Message}");
                reason = failure;
                await Wait.RealSeconds(delay);
            }
        return throwException ? throw reason : null;
    }

    public static async Task<bool> HasInternetConnection() => App.Platform.Device.IsOnline && await Ping(ProbeAddress);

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
}
