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

    /// <summary>Downloads a short text, such as a list of servers, and writes it to the log. If an attempt fails for any reason, tries again.</summary>
    /// <param name="throwException">Whether to throw the last exception, or a new one, if all attempts fail. Otherwise, the result is null.</param>
    /// <param name="resendLimit">The maximum number of attempts.</param>
    /// <param name="delay">The seconds to wait after each attempt without a response, even the last one. After an error response, there is no delay.</param>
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
        if (throwException)
            throw lastFailure ?? new HttpRequestException($"Invalid request {address}");
        return null;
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
            // The address can't be reached, or the system doesn't allow programs to send pings.
            return false;
        }
    }

    /// <summary>Sends one request. Returns null if the server responds with an error.</summary>
    static async Task<string?> Download(string address)
    {
        using var answer = await Client.GetAsync(address);
        string text = await answer.Content.ReadAsStringAsync();
        bool isSuccess = answer.StatusCode == HttpStatusCode.OK;
        if (isSuccess)
            Log.Info($"Query success ({address}):\n{text}");
        else
            Log.Warning($"Query {address} code:{(int)answer.StatusCode} result:{answer.ReasonPhrase}");
        return isSuccess ? text : null;
    }
}
