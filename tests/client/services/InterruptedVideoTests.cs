using Corvane.Modules;
using static Corvane.Client.Tests.VideoSteps;

namespace Corvane.Client.Tests;

/// <summary>Tests that each video is rewarded once, even if the connection is lost or the game restarts before the player gets the reward.</summary>
public sealed class InterruptedVideoTests : GameTests
{
    public InterruptedVideoTests() : base(new(frameTime: .1f)) => Game.RestartWithVideos();

    static int Money => Inventory.InstanceReadonly.money;

    /// <summary>The game can request the reward until five minutes after the start of the video.</summary>
    /// <param name="minutes">The time until the next start of the game.</param>
    /// <param name="isRewarded">Whether the player then gets the reward.</param>
    [Theory]
    [InlineData(2, true), InlineData(6, false)]
    public void VideoInterruptedByARestartIsRewardedIfItIsRecent(int minutes, bool isRewarded)
    {
        int expected = isRewarded ? Money + OfferCoins : Money;
        BeginVideo();
        RestartProcess(Duration.Minutes(minutes));
        Assert.Equal(expected, Money);
        // The next start must not give the reward again.
        RestartLater(Duration.Zero);
        Assert.Equal(expected, Money);
    }

    /// <summary>If there is no video, the news board gives its reward without one. That must not delete the saved data of another video.</summary>
    [Fact]
    public void RewardWithoutAVideoDoesntAffectAnInterruptedVideo()
    {
        int money = Money;
        BeginVideo();
        App.Await(IronSourceHandler.TakeReward(BoardData, adsSkipped: true));
        RestartProcess(Duration.Zero);
        Assert.Equal(money + OfferCoins, Money);
    }

    /// <summary>The connection is lost during the video, and then the game restarts. The video must not be rewarded both before and after that.</summary>
    [Fact]
    public void VideoIsRewardedOnceIfTheGameRestartsWithoutAConnection()
    {
        int money = Money;
        App.StartOfferedVideo();
        App.Await(Connection.Disconnect());
        // After the video, the game waits for a connection to request the reward.
        App.Until(() => Top is not NewsreelScreen, 10);
        App.Advance(1);
        App.Await(Initialization.RestartGame());
        // The request that has waited is now sent. The game also looks for an interrupted video, and must not request the same reward again.
        App.Advance(5);
        AssertRewardedWithoutAMessage(money);
    }

    /// <summary>The connection breaks while the client requests the reward, and is restored.</summary>
    /// <param name="isReceived">Whether the server receives the request, so that only its response is lost.</param>
    [Theory]
    [InlineData(true), InlineData(false)]
    public void VideoIsRewardedOnceIfTheConnectionBreaks(bool isReceived)
    {
        int money = Money;
        BreakConnectionAtReward(isReceived);
        App.StartOfferedVideo();
        App.Await(EventManager.Instance.Wait<GameConnection.Reconnect>());
        // The client repeats the request, unless the server has already given the reward.
        App.Advance(2);
        AssertRewardedWithoutAMessage(money);
        Assert.Equal(1, Advertisement.InstanceReadonly.GetProgress(OfferData)!.showCount);
    }

    /// <summary>The connection breaks while the client requests the first reward. Later, the game restarts during the second video.</summary>
    /// <remarks>The service never reports that the first video has closed, so its reward is requested only when the player wants the second one.</remarks>
    /// <param name="isReceived">Whether the server receives the request for the first reward, so that only its response is lost.</param>
    [Theory]
    [InlineData(true), InlineData(false)]
    public void TwoVideosInQuickSuccessionAreBothRewardedOnce(bool isReceived)
    {
        int money = Money, goods = Inventory.InstanceReadonly.storage;
        var service = UseTestService();
        BreakConnectionAtReward(isReceived);
        StartVideo(service, OfferData);
        service.Report(VideoEvent.Rewarded);
        StartVideo(service, BoardData);

        for (int restarts = 0; restarts < 2; restarts++)
        {
            RestartLater(Duration.Zero);
            Assert.Equal(money + OfferCoins, Money);
            Assert.Equal(goods + BoardBricks, Inventory.InstanceReadonly.storage);
        }
    }

    /// <summary>After its start, the game looks for a video of the last run. The search can come so late that a new video is already running.</summary>
    [Fact]
    public void RunningVideoIsntMistakenForAnInterruptedOne()
    {
        int money = Money;
        StartVideo(UseTestService(), OfferData);
        App.Await(IronSourceHandler.Instance.TakePendingReward());
        Assert.Equal(money, Money);
    }

    /// <summary>When the game starts, it gives the reward for a video that a restart has interrupted. It must not mistake a new video for that one.</summary>
    [Fact]
    public void VideoRightAfterTheStartIsRewardedOnce()
    {
        int money = Money;
        AutoScreenSystem.AddJob(new AdsRewardGetterBehaviour());
        App.StartOfferedVideo();
        // The video takes five seconds.
        App.Advance(10);
        AssertRewardedWithoutAMessage(money);
    }

    /// <summary>Checks that the player has received the reward once. The server would refuse a second request, and then a message box would be open.</summary>
    static void AssertRewardedWithoutAMessage(int moneyBefore)
    {
        Assert.Equal(moneyBefore + OfferCoins, Money);
        Assert.False(MobileNative.IsAsking);
    }

    /// <summary>Uses a video service that does only what the test tells it to. Its videos start without a question to the player.</summary>
    static TestVideoService UseTestService()
    {
        var service = new TestVideoService { IsRewardedAvailable = true };
        IronSourceHandler.Instance.Initialize(service);
        SkipQuestions(OfferData, BoardData);
        return service;
    }

    /// <summary>Requests a video, and waits until the service plays it.</summary>
    void StartVideo(TestVideoService service, AdvertisementData offer)
    {
        int shownBefore = service.Shown;
        IronSourceHandler.Instance.Watch(offer).Forget();
        App.Until(() => service.Shown > shownBefore);
    }

    /// <summary>Plays the first four of the five seconds of a video.</summary>
    void BeginVideo()
    {
        App.StartOfferedVideo();
        App.Advance(4);
    }

    /// <summary>Removes the local storage from memory, so that only saved data remains, as after the end of the process. Then restarts the game.</summary>
    void RestartProcess(Duration time)
    {
        Utils.GetGlobalScript<LocalStorageFile>().DestroyComponent();
        RestartLater(time);
    }

    /// <summary>Restarts the game, and gives it time to request the reward of an interrupted video.</summary>
    void RestartLater(Duration time)
    {
        Game.RestartLater(time);
        App.Advance(5);
    }

    /// <summary>Breaks the connection at the next request for a reward, either before the server receives it or before the client gets the response.</summary>
    void BreakConnectionAtReward(bool isReceived)
    {
        var wire = TestWire.AddTo(Connection.Current!);
        // The next response would still reach the client without the wire, so this uses it up.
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
}
