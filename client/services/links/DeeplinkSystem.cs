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
        bool hasActions = false;
        try
        {
            hasActions = AddJobs(ParseUrl(link));
        }
        catch (Exception failure)
        {
            Log.Error($"Invalid deeplink format: {link} (v{AppVersion.App.Version}): {failure.Message}");
        }
        // A game that is still loading doesn't need a restart: the actions run when it has loaded.
        if (hasActions && Initialization.Initialized)
            RestartGame().Forget();
    }

    /// <summary>Creates a link that contains a text in encrypted form. Only cheats and tests need it.</summary>
    public static string GenerateUrl(string payload) => $"{Settings.Address}?{CryptoUtils.CryptString(payload, Settings.Password)}";

    /// <summary>Returns the actions of a link. Of the texts between "=", the first is the name and the last the data. A single one is both.</summary>
    static (string Name, string Data)[] ParseUrl(string link)
    {
        string payload = CryptoUtils.DecryptString(link.Split('?')[^1], Settings.Password);
        return [.. payload.Split('&', StringSplitOptions.RemoveEmptyEntries)
            .Select(action => action.Split('=', StringSplitOptions.RemoveEmptyEntries))
            .Where(parts => parts.Length > 0)
            .Select(parts => (Name: parts[0], Data: parts[^1]))];
    }

    /// <summary>Adds the actions of a link to the <see cref="AutoScreenSystem"/>.</summary>
    /// <returns>False if none of the names is known.</returns>
    static bool AddJobs((string Name, string Data)[] actions)
    {
        var behaviours = typeof(DeeplinkSystem).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(DeeplinkBehaviour)) && !type.IsAbstract)
            .Select(type => (DeeplinkBehaviour)Activator.CreateInstance(type)!)
            .ToDictionary(behaviour => behaviour.JobName);
        // If a link contains a name several times, its action runs as often, but always with the last data, because there is only one instance.
        foreach (var (name, data) in actions)
            if (behaviours.TryGetValue(name, out var behaviour))
            {
                behaviour.Init(data);
                AutoScreenSystem.AddJob(behaviour);
            }
            else
                Log.Warning($"DeepLink error: {name} is not exist as DeepLinkName");
        return actions.Any(action => behaviours.ContainsKey(action.Name));
    }

    static async Task RestartGame()
    {
        await 0f; // the next frame
        await Initialization.RestartGame();
    }
}
