using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests rewarded videos on the main screen, at the news board in the town and on an expedition.</summary>
public sealed class VideoTests : GameTests
{
    public VideoTests() : base(new(frameTime: .1f)) => Game.RestartLater(Duration.Zero, wallet => wallet.level = 12);

    static int Money => Inventory.InstanceReadonly.money;
    static RewardVideoButton Offer => MainScreen.Instance!.Part<RewardVideoButton>();
    static AdvertisementData OfferData => GlobalConfigs.Instance.hudAdvertisement!;
    static AdvertisementData BoardData => GameData.All<AdvertisementData>().Single(data => data.name == "newsBoardAd");
    static CityAdvertisementBehaviour Board => WorldController.Instance!.Home!.PlayerCity.GetSlot<CityAdvertisementBehaviour>()!;

    [Fact]
    public void CompleteVideoIsRewardedOnce()
    {
        int money = Money;
        // The player declines the first video, closes the second one too early, and watches the third one to its end.
        Ask(says: false);
        WaitUntilFree();
        Ask();
        App.Advance(3);
        App.Click(((NewsreelScreen)Top).CloseButton.Rect);
        WaitUntilFree();
        Assert.Equal((money, true), (Money, Offer.IsShown));

        Ask();
        App.Advance(7);
        WaitUntilFree();
        Assert.Equal((money + 40, false), (Money, Offer.IsShown));
        App.Until(() => FakeInventory.Money == Money);
        Assert.Equal(1, Advertisement.InstanceReadonly.GetProgress(OfferData)!.showCount);

        Game.GoTo(Advertisement.InstanceReadonly.GetProgress(OfferData)!.NextAvailableTime + Duration.Seconds(1));
        App.Advance(1);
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

        App.Await(new QuestPlayer.GiveStacks { stacks = [ItemStack.Experience(1000)] }.WaitForServerApprove());
        // Waits until the news board offers a video, too. Its first video comes two levels later than that of the main screen.
        while (!Offer.IsShown || Board.ui.GetEntityTooltip<AdvertisementEntityTooltip>() == null)
            if (Top is LevelUpScreen { Locked: false })
                Top.Close();
            else
                App.Advance(1);
    }

    [Fact]
    public void VideoOfferDisappearsAndReturns()
    {
        Assert.True(Offer.IsShown);
        Game.GoTo(GameTime.time + OfferData.showDuration + Duration.Seconds(1));
        App.Advance(1);
        Assert.False(Offer.IsShown);
        Game.GoTo(GameTime.time + OfferData.levels[0].cooldown);
        App.Advance(1);
        Assert.True(Offer.IsShown);
    }

    [Fact]
    public void VideoIsOfferedAgainAfterATutorial()
    {
        var tutorial = TutorialSystem.Start(async () => await TutorialSteps.AnyTap());
        App.Advance(1);
        Assert.False(Offer.IsShown);
        App.Click(new Vector2(200, 300));
        App.Await(tutorial);
        App.Advance(1);
        Assert.True(Offer.IsShown);
    }

    [Theory]
    [InlineData(2, true), InlineData(6, false)]
    public void VideoInterruptedByARestartIsRewardedIfItIsRecent(int minutes, bool isPaid)
    {
        int money = Money;
        Ask();
        App.Advance(4);
        // This reward needs no video, so it must not delete the data of the current one.
        App.Await(IronSourceHandler.TakeReward(BoardData, adsSkipped: true));
        // Removes the local storage from memory, so that only saved data remains, as after the end of the process.
        Utils.GetGlobalScript<LocalStorageFile>().DestroyComponent();
        for (int i = 0; i < 2; i++)
        {
            Game.RestartLater(Duration.Minutes(minutes));
            App.Advance(5);
            Assert.Equal(isPaid ? money + 40 : money, Money);
            minutes = 0;
        }
    }

    /// <summary>The connection is lost during the video, and then the game restarts. The video must not be rewarded both before and after that.</summary>
    [Fact]
    public void VideoIsRewardedOnceIfTheGameRestartsWithoutAConnection()
    {
        int money = Money;
        Ask();
        App.Await(Connection.Disconnect());
        App.Until(() => Top is not NewsreelScreen, 10);
        App.Advance(1);
        App.Await(Initialization.RestartGame());
        App.Advance(5);
        Assert.Equal((money + 40, false), (Money, MobileNative.IsAsking));
    }

    /// <summary>The connection breaks while the client requests the reward, and is restored.</summary>
    /// <param name="isReceived">Whether the server receives the request, so that only its response is lost.</param>
    [Theory]
    [InlineData(true), InlineData(false)]
    public void VideoIsRewardedOnceIfTheConnectionBreaks(bool isReceived)
    {
        int money = Money;
        BreakAtReward(isReceived);
        Ask();
        App.Await(EventManager.Instance.Wait<GameConnection.Reconnect>());
        App.Advance(2);
        Assert.Equal((money + 40, false), (Money, MobileNative.IsAsking));
        Assert.Equal(1, Advertisement.InstanceReadonly.GetProgress(OfferData)!.showCount);
    }

    /// <summary>The player asks for the second video before the first one is rewarded. Then the connection breaks, and the game restarts.</summary>
    /// <inheritdoc cref="VideoIsRewardedOnceIfTheConnectionBreaks"/>
    [Theory]
    [InlineData(true), InlineData(false)]
    public void TwoVideosInQuickSuccessionAreBothRewardedOnce(bool isReceived)
    {
        var (money, bricks) = (Money, Inventory.InstanceReadonly.storage);
        var video = new Script { IsRewardedAvailable = true };
        var videos = IronSourceHandler.Instance;
        videos.Initialize(video);
        OfferData.needConfirmation = BoardData.needConfirmation = false;
        BreakAtReward(isReceived);
        videos.Watch(OfferData).Forget();
        App.Until(() => video.Shown == 1);
        // This must not request the reward for the running video.
        App.Await(videos.TakePendingReward());
        Assert.Equal(money, Money);
        // The service never reports that the first video has closed.
        video.Tell("rewarded");
        videos.Watch(BoardData).Forget();
        App.Until(() => video.Shown == 2);

        for (int i = 0; i < 2; i++)
        {
            Game.RestartLater(Duration.Zero);
            App.Advance(5);
            Assert.Equal((money + 40, bricks + 2), (Money, Inventory.InstanceReadonly.storage));
        }
    }

    /// <summary>When the game starts, it gives the reward for a video that a restart has interrupted. It must not mistake a new video for that one.</summary>
    [Fact]
    public void VideoRightAfterTheStartIsRewardedOnce()
    {
        int money = Money;
        AutoScreenSystem.AddJob(new AdsRewardGetterBehaviour());
        Ask();
        App.Advance(10);
        Assert.Equal((money + 40, false), (Money, MobileNative.IsAsking));
    }

    [Fact]
    public void NewsBoardGivesItsRewardWithoutAVideo()
    {
        var video = new Script();
        IronSourceHandler.Instance.Initialize(video);
        int bricks = Inventory.InstanceReadonly.storage;
        Assert.True(Board.IsCurrentView("newsBoard"));
        Board.Tap();
        App.Until(() => Inventory.InstanceReadonly.storage == bricks + 2);
        Assert.False(Board.IsAvailable);
        Assert.True(Board.IsCurrentView("newsBoardEmpty"));
        App.Until(() => Board.ui.GetEntityTooltip<AdvertisementEntityTooltip>() == null);
        Board.Tap();
        App.Advance(2);
        Assert.Equal((bricks + 2, 0), (Inventory.InstanceReadonly.storage, video.Shown));

        // A request for a video fails with a message, because no video is available.
        var answer = IronSourceHandler.Instance.ShowRewarded(OfferData);
        App.Until(() => Top is MessageBoxPopup);
        Assert.False(App.Await(answer));

        Game.GoTo(Advertisement.InstanceReadonly.GetProgress(Board.slotData.data)!.NextAvailableTime + Duration.Seconds(1));
        App.Advance(1);
        Assert.True(Board.IsCurrentView("newsBoard"));
    }

    /// <summary>The first result that the service reports counts. A second request during the video fails, but doesn't affect the first one.</summary>
    /// <param name="events">The events that the service reports, in this order.</param>
    /// <param name="isRewarded">Whether the player gets the reward.</param>
    [Theory]
    [InlineData("rewarded closed", true), InlineData("closed rewarded", false), InlineData("failed closed", false),
        InlineData("rewarded rewarded closed", true)]
    public void EachVideoHasOneResult(string events, bool isRewarded)
    {
        var video = new Script { IsRewardedAvailable = true };
        IronSourceHandler.Instance.Initialize(video);
        var data = GameData.All<AdvertisementData>().First(data => data != OfferData);
        data.needConfirmation = false;
        try
        {
            var (first, second) = (IronSourceHandler.Instance.ShowRewarded(data), IronSourceHandler.Instance.ShowRewarded(data));
            App.Until(() => video.Shown == 1);
            Assert.False(App.Await(second));
            Assert.False(first.IsCompleted);
            foreach (string told in events.Split(' '))
                video.Tell(told);
            Assert.Equal(isRewarded, App.Await(first));
            Assert.True(IronSourceHandler.Instance.WaitVideoClose().IsCompleted);
        }
        finally
        {
            data.needConfirmation = true;
        }
    }

    [Fact]
    public void VideoOnAnExpeditionGivesEnergy()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 20);
        new ExpeditionTrip(Game).GoToExpedition(energy: 20, all: true);
        var counter = MainScreen.Instance!.Part<ExpeditionUIRoot>().Energy;
        App.Until(() => counter.Object.IsLive);
        App.Click(counter.Rect);
        App.Advance(.5f);
        var tooltip = MainScreen.Instance.Object.GetBelow<BuyEnergyTooltip>()!;
        Game.WatchVideo(tooltip.AdvButton.Rect);
        Game.TakePurchase();
        Assert.Equal(30, Inventory.InstanceReadonly.expeditionEnergy);
        // Until the next video is available, the tooltip sells a pack of energy instead.
        App.Click(counter.Rect);
        App.Advance(1);
        Assert.Equal((false, true), (tooltip.AdvButton.Object.IsLive, tooltip.DefaultOfferButton.Object.IsLive));

        // After the first click, the button has a new price at the same position. The second click must not pay this price.
        int cash = Inventory.InstanceReadonly.cash, energy = Inventory.InstanceReadonly.expeditionEnergy;
        var (missing, price) = GlobalConfigs.Instance.expeditionEnergyData.GetDynamicOfferData(energy);
        var button = App.Center(tooltip.DynamicOfferButton.Rect);
        App.Click(button);
        App.Click(button);
        App.Advance(1);
        Assert.Equal((cash - price, energy + missing), (Inventory.InstanceReadonly.cash, Inventory.InstanceReadonly.expeditionEnergy));
    }

    void Ask(bool says = true)
    {
        App.Click(Offer.Target.Rect);
        App.Until(() => Top is AdvertisementConfirmScreen { Locked: false });
        App.Advance(.5f);
        var question = (AdvertisementConfirmScreen)Top;
        App.Click((says ? question.playBtn : question.cancelBtn).Rect);
        if (says)
            App.Until(() => Top is NewsreelScreen { Locked: false });
    }

    /// <summary>Breaks the connection at the next request for a reward, either before the server receives it or before the client gets the response.</summary>
    void BreakAtReward(bool isReceived)
    {
        var wire = TestWire.AddTo(Connection.Current!);
        App.Await(new ServerQuestion().WaitForServerApprove());
        bool isBroken = false;
        if (isReceived)
            wire.Answer = Break;
        else
            wire.Request = Break;

        SharedMessage? Break(SharedMessage message)
        {
            if (isBroken || message.Route?.Method != nameof(Advertisement.ShowAndTakeReward))
                return message;
            isBroken = true;
            wire.Cut().Forget();
            return null;
        }
    }

    /// <summary>Waits until the player can click everything on the main screen again.</summary>
    void WaitUntilFree()
    {
        App.Until(() => Top is MainScreen { Locked: false } screen && screen.InState(MainScreen.StateType.Default));
        App.Advance(.5f);
    }

    /// <summary>A video service that reports the events that the test passes to <see cref="Tell"/>.</summary>
    sealed class Script : IVideoService
    {
        VideoPlayback _playback = null!;

        public bool IsRewardedAvailable { get; init; }

        public int Shown { get; private set; }

        public void Initialize(string appKey, VideoPlayback playback) => _playback = playback;

        public void SetUserId(string id) { }

        public void ShowRewarded(string placement) => Shown++;

        public void OnApplicationPause(bool paused) { }

        public void ValidateIntegration() { }

        public void Tell(string told)
        {
            if (told == "rewarded")
                _playback.OnRewarded("");
            else if (told == "closed")
                _playback.OnClosed();
            else
                _playback.OnShowFailed(1, told);
        }
    }
}
