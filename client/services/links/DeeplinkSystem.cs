using Corvane.Network;
using Corvane.Shell;

namespace Corvane.Services;

/// <summary>Opens links into the game. Their actions wait until only the main screen is open.</summary>
/// <remarks>
/// A link ends with "?" and an encrypted text such as <c>OpenBankScreen=Cash&amp;OpenEvent=Plane</c>. This text contains the name of each
/// <see cref="DeeplinkBehaviour"/> and its data. Links only work if the settings of the build contain a password.
/// </remarks>
public static class DeeplinkSystem
{
    /// <summary>The link with which the process was started. Empty if there was none.</summary>
    public static string LaunchLink { get; set; } = "";

    public static bool IsEnabled => Settings.Password != "";

    static LinkSettings Settings => AppVersion.App.Links;

    /// <summary>Opens the link with which the process was started. Called once per process.</summary>
    public static void Initialize() => ProcessDeepLink(LaunchLink);

    /// <summary>Opens a link. If the game is already running, restarts it first, so that the link finds the game in the same state as after a start.</summary>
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
        // A game that is still loading doesn't need a restart: the actions run when it has loaded.
        if (isAny && Initialization.Initialized)
            RestartGame().Forget();
    }

    /// <summary>Creates a link that contains a text in encrypted form.</summary>
    public static string GenerateUrl(string payload) => $"{Settings.Address}?{CryptoUtils.CryptString(payload, Settings.Password)}";

    static (string Name, string Data)[] ParseUrl(string link)
    {
        string payload = CryptoUtils.DecryptString(link.Split('?')[^1], Settings.Password);
        return [.. payload.Split('&', StringSplitOptions.RemoveEmptyEntries)
            .Select(piece => piece.Split('=', StringSplitOptions.RemoveEmptyEntries))
            .Where(pair => pair.Length > 0)
            .Select(pair => (pair[0], pair[^1]))];
    }

    /// <summary>Adds the actions of a link to the <see cref="AutoScreenSystem"/>.</summary>
    /// <returns>False if none of the names is known.</returns>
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
