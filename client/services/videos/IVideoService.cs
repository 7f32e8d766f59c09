namespace Corvane.Services;

/// <summary>Plays rewarded videos. The service tells its listener about each step, on the main thread.</summary>
public interface IVideoService
{
    /// <summary>Whether a video can be played now.</summary>
    bool IsRewardedAvailable { get; }

    /// <summary>Starts the service.</summary>
    /// <param name="appKey">The game's ID at the service.</param>
    /// <param name="listener">Notified about all videos.</param>
    void Initialize(string appKey, IVideoListener listener);

    /// <summary>Sets the ID of the player who watches the videos.</summary>
    void SetUserId(string id);

    /// <summary>Plays a video.</summary>
    /// <param name="placement">The service's name for the part of the game that offers the video.</param>
    void ShowRewarded(string placement);

    void OnApplicationPause(bool paused);

    /// <summary>Checks whether the service was built into the game correctly, and writes the result to the log.</summary>
    void ValidateIntegration();
}

/// <summary>Receives the events of an <see cref="IVideoService"/>.</summary>
public interface IVideoListener
{
    void OnOpened();

    void OnStarted();

    void OnEnded();

    /// <summary>Called when the player has watched enough of the video to get the reward.</summary>
    void OnRewarded(string placement);

    /// <summary>Called when the video has closed, with or without a reward.</summary>
    void OnClosed();

    void OnShowFailed(int code, string description);

    void OnClicked(string placement);

    void OnAvailableChanged(bool isAvailable);

    /// <summary>Called when the service has counted a video that was shown.</summary>
    /// <param name="details">All data about the video, or null if there is none.</param>
    /// <param name="revenue">The developer's revenue from the video, or null if it isn't known.</param>
    void OnImpression(string? details, double? revenue);
}
