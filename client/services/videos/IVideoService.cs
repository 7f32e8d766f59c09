namespace Corvane.Services;

/// <summary>Plays rewarded videos. The service tells the <see cref="VideoPlayback"/> about each step, on the main thread.</summary>
public interface IVideoService
{
    /// <summary>Whether a video can be played now.</summary>
    bool IsRewardedAvailable { get; }

    /// <param name="appKey">The game's ID at the service.</param>
    /// <param name="playback">Notified about all videos.</param>
    void Initialize(string appKey, VideoPlayback playback);

    void SetUserId(string id) { }

    /// <summary>Plays a video.</summary>
    /// <param name="placement">The service's name for the part of the game that offers the video.</param>
    void ShowRewarded(string placement);

    void OnApplicationPause(bool paused) { }

    /// <summary>Checks whether the service was built into the game correctly, and writes the result to the log.</summary>
    void ValidateIntegration();
}
