using Corvane.Modules;
using static Corvane.Client.Tests.VideoSteps;

namespace Corvane.Client.Tests;

/// <summary>Tests that each video is rewarded once, even if the connection is lost or the game restarts before the player gets the reward.</summary>
public sealed class InterruptedVideoTests : GameTests
{
    public InterruptedVideoTests() : base(new(frameTime: .1f)) => Game.RestartWithVideos();

    static int Money => Inventory.InstanceReadonly.money;

    /// <param name="minutes">The time until the next start of the game.</param>
    /// <param name="isRewarded">Whether the player then gets the reward.</param>
    [Theory]
    [InlineData(2, true), InlineData(6, false)]
    public void VideoInterruptedByARestartIsRewardedIfItIsRecent(int minutes, bool isRewarded)
    {
        int expected = isRewarded ? Money + OfferCoins : Money;
        App.StartOfferedVideo();
        App.Advance(4);
        // This reward needs no video, so it must not delete the data of the current one.
        App.Await(IronSourceHandler.TakeReward(BoardData, adsSkipped: true));
        // Removes the local storage from memory, so that only saved data remains, as after the end of the process.
        Utils.GetGlobalScript<LocalStorageFile>().DestroyComponent();
        RestartLater(Duration.Minutes(minutes));
        Assert.Equal(expected, Money);
        RestartLater(Duration.Zero);
        Assert.Equal(expected, Money);
    }

    /// <summary>The connection is lost during the video, and then the game restarts. The video must not be rewarded both before and after that.</summary>
    [Fact]
    public void VideoIsRewardedOnceIfTheGameRestartsWithoutAConnection()
    {
        int money = Money;
        App.StartOfferedVideo();
        App.Await(Connection.Disconnect());
        App.Until(() => Top is not NewsreelScreen, 10);
        App.Advance(1);
        App.Await(Initialization.RestartGame());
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
        App.Advance(2);
        AssertRewardedWithoutAMessage(money);
        Assert.Equal(1, Advertisement.InstanceReadonly.GetProgress(OfferData)!.showCount);
    }

    /// <summary>The player asks for the second video before the first one is rewarded. Then the connection breaks, and the game restarts.</summary>
    /// <inheritdoc cref="VideoIsRewardedOnceIfTheConnectionBreaks"/>
    [Theory]
    [InlineData(true), InlineData(false)]
    public void TwoVideosInQuickSuccessionAreBothRewardedOnce(bool isReceived)
    {
        int money = Money, goods = Inventory.InstanceReadonly.storage;
        var service = new TestVideoService { IsRewardedAvailable = true };
        var videos = IronSourceHandler.Instance;
        videos.Initialize(service);
        SkipQuestions(OfferData, BoardData);
        BreakConnectionAtReward(isReceived);

        videos.Watch(OfferData).Forget();
        App.Until(() => service.Shown == 1);
        // This must not request the reward for the running video.
        App.Await(videos.TakePendingReward());
        Assert.Equal(money, Money);
        // The service never reports that the first video has closed.
        service.Report(VideoEvent.Rewarded);
        videos.Watch(BoardData).Forget();
        App.Until(() => service.Shown == 2);

        for (int restarts = 0; restarts < 2; restarts++)
        {
            RestartLater(Duration.Zero);
            Assert.Equal(money + OfferCoins, Money);
            Assert.Equal(goods + BoardBricks, Inventory.InstanceReadonly.storage);
        }
    }

    /// <summary>When the game starts, it gives the reward for a video that a restart has interrupted. It must not mistake a new video for that one.</summary>
    [Fact]
    public void VideoRightAfterTheStartIsRewardedOnce()
    {
        int money = Money;
        AutoScreenSystem.AddJob(new AdsRewardGetterBehaviour());
        App.StartOfferedVideo();
        App.Advance(10);
        AssertRewardedWithoutAMessage(money);
    }

    static void AssertRewardedWithoutAMessage(int moneyBefore)
    {
        Assert.Equal(moneyBefore + OfferCoins, Money);
        Assert.False(MobileNative.IsAsking);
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
