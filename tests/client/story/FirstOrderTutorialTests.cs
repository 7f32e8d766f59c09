using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the tutorial about the first order. The player already has the bread and the milk for it.</summary>
public sealed class FirstOrderTutorialTests : GameTests
{
    public FirstOrderTutorialTests()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.SetItems(1, "bread", "milk"));
        new ForgetTutorial { id = TutorialId.FirstStartOrder }.Run();
    }

    /// <summary>The order is already selected, so the button that completes it works.</summary>
    [Fact]
    public void OrderCanBeCompletedWithoutSelectingIt()
    {
        var tutorial = FirstStartTutorial.Start();
        var player = new TutorialPlayer(App);
        player.PlayUntil(() => CurrentStep.IsSelectingOrder);
        App.Click(App.Center(((OrderBoardScreen)Top).CollectButton.Rect));
        App.Frames(3);
        Assert.Equal(1, Orderboard.InstanceReadonly.completed);
        player.PlayToEnd(tutorial);
    }

    /// <summary>The player skips an earlier tutorial, then opens the order board and delivers the first order before the tutorial about it starts.</summary>
    [Fact]
    public void OrderDeliveredAloneCompletesTheTutorial()
    {
        new ForgetTutorial { id = TutorialId.FirstStartField }.Run();
        FirstStartTutorial.Start().Forget();
        new TutorialPlayer(App).PlayUntil(() => CurrentStep.IsSowing);
        App.Click(TutorialBehaviour.Instance.SkipButton.Rect);
        App.Until(() => !TutorialSystem.active);

        GameScenePlayerCity.Get()!.GetSlot<OrderboardEntityBehaviour>()!.Tap();
        App.Click(WaitFor<OrderBoardScreen>().CollectButton.Rect);
        App.Until(() => Top is AwardsScreen);
        Assert.Equal(TutorialState.Completed, Tutorial.InstanceReadonly.GetState(TutorialId.FirstStartOrder));
    }

    /// <summary>During the tutorial, Ted waits on his scooter, and his figure in the town is hidden. After the tutorial, he gets off and goes home.</summary>
    [Fact]
    public void TedAppearsOnlyOnceWhenTheTutorialIsSkipped()
    {
        var ted = GameSceneMovables.Get()!.GetEntity(GlobalConfigs.Instance.characters.ted)!;
        var delivery = GameSceneDelivery.Get()!;
        var home = ted.Object.WorldPosition;
        var tutorial = FirstStartTutorial.Start();
        App.Until(() => CurrentStep.IsOpeningOrderBoard);
        App.Advance(1);
        Assert.Equal(1, CountRiders());
        Assert.False(ted.Object.Active);

        App.Click(TutorialBehaviour.Instance.SkipButton.Rect);
        App.Await(tutorial);
        Assert.Equal(0, CountRiders());
        Assert.True(ted.Object.Active);
        App.Until(() => delivery.IsAtRest);
        Assert.True(ted.Object.Active);
        Assert.Equal(home, ted.Object.WorldPosition);

        int CountRiders() => delivery.Vespa!.View!.FindPart("seat")!.Children.Count;
    }
}
