using Corvane.Modules;
using static Corvane.Client.Tests.VideoSteps;

namespace Corvane.Client.Tests;

/// <summary>Tests when the main screen offers a rewarded video, and what the player gets for it.</summary>
public sealed class VideoOfferTests : GameTests
{
    public VideoOfferTests() : base(new(frameTime: .1f)) => Game.RestartWithVideos();

    static int Money => Inventory.InstanceReadonly.money;

    [Fact]
    public void CompleteVideoIsRewardedOnce()
    {
        int money = Money;
        App.DeclineOfferedVideo();
        WaitForMainScreen();
        CloseVideoEarly();
        Assert.Equal(money, Money);
        Assert.True(Offer.IsShown);

        // The video takes five seconds.
        App.StartOfferedVideo();
        App.Advance(7);
        WaitForMainScreen();
        Assert.Equal(money + OfferCoins, Money);
        Assert.False(Offer.IsShown);
        // The counter shows the reward when the coins have reached it.
        App.Until(() => FakeInventory.Money == Money);
        var progress = Advertisement.InstanceReadonly.GetProgress(OfferData)!;
        Assert.Equal(1, progress.showCount);

        GoTo(progress.NextAvailableTime + Duration.Seconds(1));
        Assert.True(Offer.IsShown);
    }

    [Fact]
    public void VideosAreOfferedFromACertainLevel()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = OfferData.minLevel - 1);
        Assert.False(Offer.IsShown);
        Board.Tap();
        App.Until(() => Top is MessageBoxPopup { Locked: false });
        App.Press(Key.Escape);
        App.Until(() => Top is MainScreen);

        App.Await(new ChangeInventory { stacks = [ItemStack.Experience(1000)] }.WaitForServerApprove());
        // The news board's first video comes two levels later than that of the main screen.
        while (!AreBothOffered())
        {
            App.Until(() => Top is LevelUpScreen { Locked: false } || AreBothOffered());
            (Top as LevelUpScreen)?.Close();
        }

        static bool AreBothOffered() => Offer.IsShown && Board.ui.GetEntityTooltip<AdvertisementEntityTooltip>() != null;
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

    void CloseVideoEarly()
    {
        App.StartOfferedVideo();
        // The video is still playing.
        App.Advance(3);
        App.Click(((NewsreelScreen)Top).CloseButton.Rect);
        WaitForMainScreen();
    }

    void GoTo(Timestamp time)
    {
        Game.GoTo(time);
        App.Advance(1);
    }

    /// <summary>Waits until the player can click everything on the main screen again.</summary>
    void WaitForMainScreen()
    {
        App.Until(() => Top is MainScreen { Locked: false } screen && screen.InState(MainScreen.StateType.Default));
        App.Advance(.5f);
    }
}
