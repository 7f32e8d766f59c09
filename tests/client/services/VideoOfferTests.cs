using Corvane.Modules;
using static Corvane.Client.Tests.VideoSteps;

namespace Corvane.Client.Tests;

/// <summary>Tests when the main screen offers a rewarded video, and what the player gets for it.</summary>
public sealed class VideoOfferTests : GameTests
{
    public VideoOfferTests() : base(new(frameTime: .1f)) => Game.RestartWithVideos();

    static int Money => Inventory.InstanceReadonly.money;

    [Fact]
    public void VideoIsRewardedOnlyIfItIsWatchedToTheEnd()
    {
        int money = Money;
        App.DeclineOfferedVideo();
        WaitForMainScreen();
        CloseVideoEarly();
        Assert.Equal(money, Money);
        Assert.True(Offer.IsShown);

        WatchOfferedVideo();
        Assert.Equal(money + OfferCoins, Money);
        Assert.Equal(1, Advertisement.InstanceReadonly.GetProgress(OfferData)!.showCount);
        // The counter shows the reward when the coins have reached it.
        App.Until(() => FakeInventory.Money == Money);
    }

    [Fact]
    public void NextVideoIsOfferedAfterAWaitingTime()
    {
        WatchOfferedVideo();
        Assert.False(Offer.IsShown);
        GoTo(Advertisement.InstanceReadonly.GetProgress(OfferData)!.NextAvailableTime + Duration.Seconds(1));
        Assert.True(Offer.IsShown);
    }

    [Fact]
    public void VideosAreOfferedFromACertainLevel()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = OfferData.minLevel - 1);
        Assert.False(Offer.IsShown);
        // The news board only says from which level on it offers videos.
        Board.Tap();
        App.Until(() => Top is MessageBoxPopup { Locked: false });
        App.Press(Key.Escape);
        App.Until(() => Top is MainScreen);

        // The player reaches several levels. The news board's first video comes two levels later than that of the main screen.
        App.Await(new ChangeInventory { stacks = [ItemStack.Experience(1000)] }.WaitForServerApprove());
        CloseLevelScreensUntil(() => Offer.IsShown && Board.ui.GetEntityTooltip<AdvertisementEntityTooltip>() != null);
    }

    [Fact]
    public void VideoOfferDisappearsAndReturns()
    {
        Assert.True(Offer.IsShown);
        GoTo(GameTime.time + OfferData.showDuration + Duration.Seconds(1));
        Assert.False(Offer.IsShown);
        GoTo(GameTime.time + OfferData.levels[0].cooldown);
        Assert.True(Offer.IsShown);
    }

    [Fact]
    public void VideoIsOfferedAgainAfterATutorial()
    {
        var tutorial = TutorialSystem.Start(async () => await TutorialSteps.AnyTap());
        App.Advance(1);
        Assert.False(Offer.IsShown);
        var anywhere = new Vector2(200, 300);
        App.Click(anywhere);
        App.Await(tutorial);
        App.Advance(1);
        Assert.True(Offer.IsShown);
    }

    void WatchOfferedVideo()
    {
        App.StartOfferedVideo();
        WaitForMainScreen();
    }

    void CloseVideoEarly()
    {
        App.StartOfferedVideo();
        // The whole video takes five seconds.
        App.Advance(3);
        App.Click(((NewsreelScreen)Top).CloseButton.Rect);
        WaitForMainScreen();
    }

    /// <summary>Closes the screen that opens for each new level, until a condition is true.</summary>
    void CloseLevelScreensUntil(Func<bool> reached)
    {
        while (!reached())
        {
            App.Until(() => Top is LevelUpScreen { Locked: false } || reached());
            (Top as LevelUpScreen)?.Close();
        }
    }

    /// <summary>Moves the game's clock, and gives the main screen time to update its offer.</summary>
    void GoTo(Timestamp time)
    {
        Game.GoTo(time);
        App.Advance(1);
    }

    /// <summary>Waits until the player can click everything on the main screen again. If a video is running, first waits for its reward.</summary>
    void WaitForMainScreen()
    {
        App.Until(() => Top is MainScreen { Locked: false } screen && screen.InState(MainScreen.StateType.Default));
        App.Advance(.5f);
    }
}
