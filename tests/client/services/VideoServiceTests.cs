using Corvane.Modules;
using static Corvane.Client.Tests.VideoEvent;
using static Corvane.Client.Tests.VideoSteps;

namespace Corvane.Client.Tests;

/// <summary>Tests how the game reacts to a video service that has no video, or that reports events in an unusual order.</summary>
public sealed class VideoServiceTests : GameTests
{
    public VideoServiceTests() : base(new(frameTime: .1f)) => Game.RestartWithVideos();

    static int Goods => Inventory.InstanceReadonly.storage;

    [Fact]
    public void NewsBoardGivesItsRewardWithoutAVideo()
    {
        var service = new TestVideoService();
        IronSourceHandler.Instance.Initialize(service);
        int rewarded = Goods + BoardBricks;
        Assert.True(Board.IsCurrentView("newsBoard"));
        Board.Tap();
        App.Until(() => Goods == rewarded);
        Assert.False(Board.IsAvailable);
        Assert.True(Board.IsCurrentView("newsBoardEmpty"));

        // A click on the empty board does nothing.
        App.Until(() => Board.ui.GetEntityTooltip<AdvertisementEntityTooltip>() == null);
        Board.Tap();
        App.Advance(2);
        Assert.Equal(rewarded, Goods);
        Assert.Equal(0, service.Shown);

        // Other offers need a video. They show a message, because none is available.
        var answer = IronSourceHandler.Instance.ShowRewarded(OfferData);
        App.Until(() => Top is MessageBoxPopup);
        Assert.False(App.Await(answer));

        Game.GoTo(Advertisement.InstanceReadonly.GetProgress(BoardData)!.NextAvailableTime + Duration.Seconds(1));
        App.Advance(1);
        Assert.True(Board.IsCurrentView("newsBoard"));
    }

    /// <summary>The first result that the service reports counts. A second request during the video fails, but doesn't affect the first one.</summary>
    /// <param name="isRewarded">Whether the player gets the reward.</param>
    /// <param name="events">The events that the service reports, in this order.</param>
    [Theory]
    [InlineData(true, Rewarded, Closed)]
    [InlineData(false, Closed, Rewarded)]
    [InlineData(false, Failed, Closed)]
    [InlineData(true, Rewarded, Rewarded, Closed)]
    public void EachVideoHasOneResult(bool isRewarded, params VideoEvent[] events)
    {
        var service = new TestVideoService { IsRewardedAvailable = true };
        var videos = IronSourceHandler.Instance;
        videos.Initialize(service);
        SkipQuestions(BoardData);
        var first = videos.ShowRewarded(BoardData);
        var second = videos.ShowRewarded(BoardData);
        App.Until(() => service.Shown == 1);
        Assert.False(App.Await(second));
        Assert.False(first.IsCompleted);

        foreach (var reported in events)
            service.Report(reported);
        Assert.Equal(isRewarded, App.Await(first));
        Assert.True(videos.WaitVideoClose().IsCompleted);
    }
}
