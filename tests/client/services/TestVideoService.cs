namespace Corvane.Client.Tests;

/// <summary>What a video service can report about a video.</summary>
public enum VideoEvent { Rewarded, Closed, Failed }

/// <summary>A video service that shows nothing, and reports what the test tells it to.</summary>
sealed class TestVideoService : IVideoService
{
    VideoPlayback _playback = null!;

    public bool IsRewardedAvailable { get; init; }

    /// <summary>The number of videos that the game has requested.</summary>
    public int Shown { get; private set; }

    public void Initialize(string appKey, VideoPlayback playback) => _playback = playback;

    public void SetUserId(string id) { }

    public void ShowRewarded(string placement) => Shown++;

    public void OnApplicationPause(bool paused) { }

    public void ValidateIntegration() { }

    /// <summary>Reports an event of the current video to the game.</summary>
    public void Report(VideoEvent reported)
    {
        switch (reported)
        {
            case VideoEvent.Rewarded:
                _playback.OnRewarded("");
                break;
            case VideoEvent.Closed:
                _playback.OnClosed();
                break;
            case VideoEvent.Failed:
                _playback.OnShowFailed(1, "failed");
                break;
        }
    }
}
