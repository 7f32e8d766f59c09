namespace Corvane.Services;

/// <summary>Plays the videos of a service, one at a time, and turns the events of each video into one result.</summary>
/// <remarks>The service must report its events on the main thread, with the methods whose names begin with "On".</remarks>
/// <param name="onUnrewarded">Called when a video has ended without a reward, before <see cref="Play"/> returns.</param>
public sealed class VideoPlayback(IVideoService service, Action onUnrewarded)
{
    /// <summary>The result of the last video: whether the player has earned the reward. Null before the first video.</summary>
    TaskCompletionSource<bool>? _reward;

    /// <summary>Completes when the last video closes, which is usually after its result is known. Null before the first video.</summary>
    TaskCompletionSource? _close;

    public IVideoService Service => service;

    /// <summary>The offer to which the next reported revenue belongs. Null after the report.</summary>
    public AdvertisementDataBase? currentAdData { get; set; }

    public Task Closed => _close?.Task ?? Task.CompletedTask;

    /// <summary>Plays a video. Must not be called again before the result is known.</summary>
    /// <returns>Whether the player has earned the reward.</returns>
    public async Task<bool> Play(string placement)
    {
        SetClosed();
        _reward = new();
        _close = new();
        try
        {
            service.ShowRewarded(placement);
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            OnShowFailed(0, failure.Message);
        }
        return await _reward.Task;
    }

    /// <summary>Completes <see cref="Closed"/>, even if the service has never reported that the last video has closed.</summary>
    /// <remarks>The game requests each reward after the video has closed, and waits for it before the next video. So it must call this first.</remarks>
    public void SetClosed() => _close?.TrySetResult();

    /// <summary>Called when the player has watched enough of the video to get the reward.</summary>
    public void OnRewarded(string placement)
    {
        Log.Info($"Rewarded video success. Placement {placement}");
        SetResult(isRewarded: true);
    }

    /// <summary>Called when the video has closed, with or without a reward.</summary>
    public void OnClosed()
    {
        Log.Info("Rewarded video closed");
        SetClosed();
        // Has no effect if the player has earned the reward: OnRewarded was then called before.
        SetResult(isRewarded: false);
    }

    public void OnShowFailed(int code, string description)
    {
        SetClosed();
        Log.Info($"Rewarded video failed to show. Code {code} description: {description}");
        SetResult(isRewarded: false);
    }

    /// <summary>Called when the service has counted a video that was shown. Reports the revenue to analytics.</summary>
    /// <param name="details">All data about the video. Null if there is none, and nothing is reported.</param>
    /// <param name="revenue">The developer's revenue from the video, or null if it isn't known.</param>
    public void OnImpression(string? details, double? revenue)
    {
        if (details == null)
            return;
        Log.Info($"impression received {details}");
        if (currentAdData is { } data)
            AnalyticsEvent.AdsGetRevenue(data, details, revenue).ClientTrack();
        currentAdData = null;
    }

    // These events are only logged.
    public void OnOpened() => Log.Info("Rewarded video opened");
    public void OnStarted() => Log.Info("Rewarded video started");
    public void OnEnded() => Log.Info("Rewarded video ended");
    public void OnClicked(string placement) => Log.Info($"Rewarded video clicked. Placement {placement}");
    public void OnAvailableChanged(bool isAvailable) => Log.Info($"Rewarded video available changed {isAvailable}");

    /// <summary>Sets the result of the current video. Only the first call has an effect.</summary>
    void SetResult(bool isRewarded)
    {
        if (_reward is not { Task.IsCompleted: false })
            return;
        if (!isRewarded)
            onUnrewarded();
        _reward.SetResult(isRewarded);
    }
}
