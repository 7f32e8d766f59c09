namespace Corvane.Services;

/// <summary>A service that collects reports of what went wrong.</summary>
public interface ICrashController
{
    /// <summary>Begins to make the service ready.</summary>
    void Init();

    /// <returns>False when the service can't be used.</returns>
    Task<bool> WaitForInit();

    void SetUserId(string id);

    /// <summary>From now on it is told with each report.</summary>
    void SetCustomKey(string key, string value);

    void SetCollectionEnabled(bool on);

    /// <summary>A line that helps to understand the next report.</summary>
    void Log(string message);

    /// <summary>Reports a failure after which the game goes on.</summary>
    void LogException(Exception exception);
}
