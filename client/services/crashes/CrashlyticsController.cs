namespace Corvane.Services;

/// <summary>Sends crash reports to the service of the device.</summary>
public sealed class CrashlyticsController(ICrashlyticsService service) : ICrashController
{
    /// <summary>The status that <see cref="ICrashlyticsService.CheckAndFixDependencies"/> returns if nothing is missing.</summary>
    public const string Available = nameof(Available);

    Task? _initializing;

    /// <summary>The connection to the service, or null if this platform has none.</summary>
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
        Try(() => service.SetCustomKey(key, value), $"FirebaseWrapper couldn't set custom key (key={key}, value={value}).\nException:");

    public void SetCollectionEnabled(bool on) => service.SetCollectionEnabled(on);

    public void Log(string message) => service.Log(message);

    public void LogException(Exception exception) =>
        Try(() => service.LogException(exception), "FirebaseWrapper caught exception while trying to log exception.");

    /// <param name="warning">The beginning of the log message if the service throws an exception.</param>
    static void Try(Action action, string warning)
    {
        try
        {
            action();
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
