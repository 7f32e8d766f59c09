using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Finds offers of rewarded videos, and watches the videos.</summary>
static class VideoSteps
{
    /// <summary>The reward for the main screen's video after <see cref="RestartWithVideos"/>, in coins.</summary>
    public const int OfferCoins = 40;

    /// <summary>The reward of the news board after <see cref="RestartWithVideos"/>, in bricks.</summary>
    public const int BoardBricks = 2;

    /// <summary>The videos that the main screen offers.</summary>
    public static AdvertisementData OfferData => GlobalConfigs.Instance.hudAdvertisement!;

    /// <summary>The videos that the news board in the town offers.</summary>
    public static AdvertisementData BoardData => GameData.All<AdvertisementData>().Single(data => data.name == "newsBoardAd");

    /// <summary>The button on the main screen that offers a video.</summary>
    public static RewardVideoButton Offer => MainScreen.Instance!.Part<RewardVideoButton>();

    public static CityAdvertisementBehaviour Board => WorldController.Instance!.Home!.PlayerCity.GetSlot<CityAdvertisementBehaviour>()!;

    static UIScreen Top => ScreenController.Instance.Peek()!;

    /// <summary>Restarts the game at a level at which the main screen and the news board offer videos.</summary>
    public static void RestartWithVideos(this StartedGame game) => game.RestartLater(Duration.Zero, wallet => wallet.level = 12);

    /// <summary>Clicks a button that offers a rewarded video, confirms, and watches the video to its end.</summary>
    public static void WatchVideo(this StartedGame game, UIRect button)
    {
        game.App.Click(game.App.AskForVideo(button).playBtn.Rect);
        game.App.Until(() => Top is NewsreelScreen);
        game.App.Until(() => Top is not NewsreelScreen, 10);
    }

    /// <summary>Accepts the video that the main screen offers. Returns when the video has started.</summary>
    public static void StartOfferedVideo(this TestApp app)
    {
        app.Click(app.AskForVideo(Offer.Target.Rect).playBtn.Rect);
        app.Until(() => Top is NewsreelScreen { Locked: false });
    }

    /// <summary>Clicks the main screen's offer, but then declines the video.</summary>
    public static void DeclineOfferedVideo(this TestApp app) => app.Click(app.AskForVideo(Offer.Target.Rect).cancelBtn.Rect);

    /// <summary>Lets videos start without asking the player.</summary>
    public static void SkipQuestions(params ReadOnlySpan<AdvertisementData> offers)
    {
        foreach (var offer in offers)
            offer.needConfirmation = false;
    }

    /// <summary>Clicks a button that offers a video, and returns the screen that asks whether the player wants to watch it.</summary>
    static AdvertisementConfirmScreen AskForVideo(this TestApp app, UIRect button)
    {
        app.Click(button);
        app.Until(() => Top is AdvertisementConfirmScreen { Locked: false });
        app.Advance(.5f);
        return (AdvertisementConfirmScreen)Top;
    }
}
