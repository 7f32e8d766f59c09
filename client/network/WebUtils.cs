using System.Net;
using System.Net.NetworkInformation;

namespace Corvane.Network;

/// <summary>Plain web access, outside the game's connection.</summary>
public static class WebUtils
{
    internal static readonly HttpClient Client = new() { Timeout = TimeSpan.FromSeconds(10) };

    /// <summary>A public server that answers to everybody: if it does, the device is online.</summary>
    public static string ProbeAddress { get; set; } = "1.1.1.1";

    /// <summary>Reads a page.</summary>
    /// <param name="address">Its address.</param>
    /// <param name="throwException">Fails when there is no answer, instead of returning null.</param>
    /// <param name="resendLimit">How often to ask, at most.</param>
    /// <param name="delay">Seconds to wait when nobody answers. A server that answers with an error is asked again at once.</param>
    public static async Task<string?> Get(string address, bool throwException, int resendLimit = 3, float delay = 0)
    {
        Exception? lastFailure = null;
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
                lastFailure = failure;
                await Wait.RealSeconds(delay);
            }
        return throwException ? throw lastFailure ?? new HttpRequestException($"Invalid request {address}") : null;
    }

    /// <summary>Whether a host answers in time.</summary>
    /// <param name="address">Its address.</param>
    /// <param name="timeout">In seconds.</param>
    public static async Task<bool> Ping(string address, float timeout = 2)
    {
        try
        {
            using var ping = new Ping();
            return (await ping.SendPingAsync(address, TimeSpan.FromSeconds(timeout))).Status == IPStatus.Success;
        }
        catch (Exception failure) when (failure is PingException or PlatformNotSupportedException)
        {
            // Not every system lets a program ask.
            return false;
        }
    }

    public static async Task<bool> HasInternetConnection() => App.Platform.Device.IsOnline && await Ping(ProbeAddress);
}
