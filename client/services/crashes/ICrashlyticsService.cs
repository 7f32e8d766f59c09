namespace Corvane.Services;

/// <summary>What the game asks of a service that collects crashes. Who brings the game to a device that has one gives it to <see cref="CrashlyticsController.Service"/>.</summary>
public interface ICrashlyticsService
{
    /// <summary>The names under which it keeps the reports.</summary>
    string ProjectId { get; }

    /// <inheritdoc cref="ProjectId"/>
    string AppId { get; }

    /// <summary>Lets it log all that it does.</summary>
    void SetDebugLog();

    /// <summary>Looks for what the service needs on the device, and repairs what it can. May end on any thread.</summary>
    /// <returns><see cref="CrashlyticsController.Available"/>, or the name of what is missing.</returns>
    Task<string> CheckAndFixDependencies();

    void SetUserId(string id);
    void SetCustomKey(string key, string value);
    void SetCollectionEnabled(bool on);
    void Log(string message);
    void LogException(Exception exception);
}
