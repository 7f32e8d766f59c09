using Corvane.Network;
using Corvane.Shell;

namespace Corvane.Services;

/// <summary>Reads links into the game. What they ask for waits until only the counters are open.</summary>
/// <remarks>A link ends with "?" and its scrambled payload: <c>OpenBankScreen=Cash&amp;OpenEvent=Plane</c>, each the name of a <see cref="DeeplinkBehaviour"/> and what it gets. Without a password in the build's settings there are no links.</remarks>
public static class DeeplinkSystem
{
    /// <summary>With which the process was started; empty if it wasn't by a link.</summary>
    public static string LaunchLink { get; set; } = "";

    public static bool IsEnabled => Settings.Password != "";

    static LinkSettings Settings => AppVersion.App.Links;

    /// <summary>Once in a process.</summary>
    public static void Initialize() => ProcessDeepLink(LaunchLink);

    /// <summary>For whoever is told of a link, also while the game runs. Then it begins anew, to be where links expect it.</summary>
    public static void ProcessDeepLink(string link)
    {
        if (link == "")
            return;
        if (!IsEnabled)
        {
            Log.Warning("This build has no password for links.");
            return;
        }
        Log.Info($"DeepLink log: {link}");
        bool isAny = false;
        try
        {
            isAny = AddJobs(ParseUrl(link));
        }
        catch (Exception failure)
        {
            Log.Error($"Invalid deeplink format: {link} (v{AppVersion.App.Version}): {failure.Message}");
        }
        // A game that still loads comes to them by itself.
        if (isAny && Initialization.Initialized)
            RestartGame().Forget();
    }

    /// <param name="payload">As a link holds it, but readable.</param>
    public static string GenerateUrl(string payload) => $"{Settings.Address}?{CryptoUtils.CryptString(payload, Settings.Password)}";

    static (string Name, string Data)[] ParseUrl(string link)
    {
        string payload = CryptoUtils.DecryptString(link.Split('?')[^1], Settings.Password);
        return [.. payload.Split('&', StringSplitOptions.RemoveEmptyEntries)
            .Select(piece => piece.Split('=', StringSplitOptions.RemoveEmptyEntries))
            .Where(pair => pair.Length > 0)
            .Select(pair => (pair[0], pair[^1]))];
    }

    /// <returns>False when nobody knows any of the names.</returns>
    static bool AddJobs((string Name, string Data)[] pairs)
    {
        var behaviours = typeof(DeeplinkSystem).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(DeeplinkBehaviour)) && !type.IsAbstract)
            .Select(type => (DeeplinkBehaviour)Activator.CreateInstance(type)!)
            .ToDictionary(behaviour => behaviour.JobName);
        bool isAny = false;
        foreach (var (name, data) in pairs)
        {
            if (!behaviours.TryGetValue(name, out var behaviour))
            {
                Log.Warning($"DeepLink error: {name} is not exist as DeepLinkName");
                continue;
            }
            behaviour.Init(data);
            AutoScreenSystem.AddJob(behaviour);
            isAny = true;
        }
        return isAny;
    }

    static async Task RestartGame()
    {
        await 0f;
        await Initialization.RestartGame();
    }
}
