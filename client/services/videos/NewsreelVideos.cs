/*
 * Awaits a NewsreelScreen in place of a video and reports its course to VideoPlayback, whose Play
 * call waits for the outcome.
 */
using Corvane.Gui;
using Corvane.Gui.Services;

namespace Corvane.Services;

/// <summary>The video service for desktops, which have no videos. Shows a picture of the current map instead.</summary>
public sealed class NewsreelVideos : IVideoService
{
    /// <summary>
    /// Set by Initialize, which must run before ShowRewarded.
    /// </summary>
    VideoPlayback _playback = null!;

    public bool IsRewardedAvailable => true;

    public void Initialize(string appKey, VideoPlayback playback) => _playback = playback;

    public void ShowRewarded(string placement) => Play(placement).Forget();

    public void ValidateIntegration() => Log.Info("This platform has no rewarded videos. A picture of the farm replaces them.");

    async Task Play(string placement)
    {
        NewsreelScreen screen;
        // A failure here, such as no offer with this placement, must be reported, or
        // VideoPlayback.Play would wait forever for its result.
        try
        {
            screen = await ScreenController.Screen<NewsreelScreen>().Show(GameData.All<AdvertisementDataBase>().First(data => data.placement == placement));
        }
        catch (Exception failure)
        {
            _playback.OnShowFailed(0, failure.Message);
            return;
        }
        _playback.OnOpened();
        _playback.OnStarted();
        bool wasWatched = await screen;
        if (wasWatched)
        {
            _playback.OnEnded();
            // Must come before OnClosed, which otherwise settles the result as unrewarded.
            _playback.OnRewarded(placement);
        }
        _playback.OnClosed();
    }
}
