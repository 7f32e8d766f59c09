namespace Corvane.Services;

/// <summary>Sends crash reports to the service of the device. The game uses it through <see cref="FirebaseWrapper"/>.</summary>
public sealed class CrashlyticsController(ICrashlyticsService service) : ICrashController
{
    /// <summary>The status that <see cref="ICrashlyticsService.CheckAndFixDependencies"/> returns if nothing is missing.</summary>
    public const string Available = nameof(Available);

    Task? _initializing;

    /// <summary>The crash service of this platform, or null if it has none. Set before the game starts, which then creates a controller for it.</summary>
    public static ICrashlyticsService? Service { get; set; }

    public bool IsReady { get; private set; }

    public void Init()
    {
        if (IsReady || _initializing is { IsCompleted: false })
            return;
        service.SetDebugLog();
        _initializing = CheckDependencies();
    }

    public async Task<bool> WaitForInit()
    {
        if (_initializing is { } initializing)
            await initializing;
        return IsReady;
    }

    public void SetUserId(string id) => service.SetUserId(id);

    public void SetCustomKey(string key, string value) =>
        Try(() => service.SetCustomKey(key, value), $"{nameof(FirebaseWrapper)} couldn't set custom key (key={key}, value={value}).\nException:");

    public void SetCollectionEnabled(bool on) => service.SetCollectionEnabled(on);

    public void Log(string message) => service.Log(message);

    public void LogException(Exception exception) =>
        Try(() => service.LogException(exception), $"{nameof(FirebaseWrapper)} caught exception while trying to log exception.");

    /// <summary>Runs one step of a report. If it throws an exception, only logs a warning, so that the other steps still follow.</summary>
    static void Try(Action step, string warning)
    {
        try
        {
            step();
        }
        catch (Exception failure)
        {
            Engine.Log.Warning($"{warning} {failure.Message}");
        }
    }

    async Task CheckDependencies()
    {
        string status = await service.CheckAndFixDependencies();
        IsReady = status == Available;
        if (IsReady)
            Engine.Log.Info($"Firebase: ProjectId = {service.ProjectId} AppId = {service.AppId}");
        else
            Engine.Log.Error($"Could not resolve all Firebase dependencies: {status}");
    }
}
