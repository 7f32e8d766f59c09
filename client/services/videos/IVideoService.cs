namespace Corvane.Services;

/// <summary>Plays videos that earn something. What becomes of each it tells its listener, on the main thread.</summary>
public interface IVideoService
{
    /// <summary>One could be played now.</summary>
    bool IsRewardedAvailable { get; }

    /// <param name="appKey">By which the service knows the game.</param>
    /// <param name="listener">Hears of all videos.</param>
    void Initialize(string appKey, IVideoListener listener);

    /// <summary>The player who watches.</summary>
    void SetUserId(string id);

    /// <param name="placement">The service's name of the place in the game.</param>
    void ShowRewarded(string placement);

    void OnApplicationPause(bool paused);

    /// <summary>Writes to the log whether the game has built the service in as it should be.</summary>
    void ValidateIntegration();
}

/// <summary>Hears from an <see cref="IVideoService"/>.</summary>
public interface IVideoListener
{
    void OnOpened();

    void OnStarted();

    void OnEnded();

    /// <summary>It was watched to its reward.</summary>
    void OnRewarded(string placement);

    /// <summary>It is gone, with or without a reward.</summary>
    void OnClosed();

    void OnShowFailed(int code, string description);

    void OnClicked(string placement);

    void OnAvailableChanged(bool isAvailable);

    /// <param name="details">All that the service tells; null when it tells nothing.</param>
    /// <param name="revenue">What the video has earned, if that is known.</param>
    void OnImpression(string? details, double? revenue);
}
