namespace Corvane.Services;

/// <summary>The functions of a crash service that the game uses. To support one, implement them and set <see cref="CrashlyticsController.Service"/>.</summary>
public interface ICrashlyticsService
{
    /// <summary>The ID of the service's project that contains the reports.</summary>
    string ProjectId { get; }

    /// <summary>The ID of the game in the service's project.</summary>
    string AppId { get; }

    /// <summary>Makes the service log everything that it does.</summary>
    void SetDebugLog();

    /// <summary>Checks whether the device has everything that the service needs, and repairs what it can. May complete on any thread.</summary>
    /// <returns><see cref="CrashlyticsController.Available"/>, or the name of what is missing.</returns>
    Task<string> CheckAndFixDependencies();

    void SetUserId(string id);
    void SetCustomKey(string key, string value);
    void SetCollectionEnabled(bool on);
    void Log(string message);
    void LogException(Exception exception);
}
