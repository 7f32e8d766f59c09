namespace Corvane.Services;

/// <summary>Collects crash reports.</summary>
public interface ICrashController
{
    /// <summary>Starts the service. Use <see cref="WaitForInit"/> to wait until it is ready.</summary>
    void Init() { }

    /// <summary>Waits until the service is ready. Returns false if it can't be used.</summary>
    Task<bool> WaitForInit() => Task.FromResult(true);

    void SetUserId(string id);

    /// <summary>Adds a value to all further reports.</summary>
    void SetCustomKey(string key, string value);

    void SetCollectionEnabled(bool on) { }

    /// <summary>Adds a message to the next report, to help developers find the cause of the error.</summary>
    void Log(string message) { }

    /// <summary>Reports an exception that doesn't crash the game.</summary>
    void LogException(Exception exception);
}
