using Corvane.Gui;
using Corvane.Gui.Services;

namespace Corvane.Services;

/// <summary>The video service for desktops, which have no videos. Shows a picture of the player's farm instead.</summary>
public sealed class NewsreelVideos : IVideoService
{
    IVideoListener _listener = null!;

    public bool IsRewardedAvailable => true;

    public void Initialize(string appKey, IVideoListener listener) => _listener = listener;

    public void SetUserId(string id)
    {
    }

    public void ShowRewarded(string placement) => Play(placement).Forget();

    public void OnApplicationPause(bool paused)
    {
    }

    public void ValidateIntegration() => Log.Info("This platform has no rewarded videos. A picture of the farm replaces them.");

    async Task Play(string placement)
    {
        NewsreelScreen screen;
        try
        {
            screen = await ScreenController.Screen<NewsreelScreen>().Show(GameData.All<AdvertisementDataBase>().First(data => data.placement == placement));
        }
        catch (Exception failure)
        {
            _listener.OnShowFailed(0, failure.Message);
            return;
        }
        _listener.OnOpened();
        _listener.OnStarted();
        if (await screen)
        {
            _listener.OnEnded();
            _listener.OnRewarded(placement);
        }
        _listener.OnClosed();
    }
}
