using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>The island of lost things, from its icon to its last present.</summary>
public sealed class ExpeditionEventTests() : GameTests(new(events: true, frameTime: .1f))
{
    static readonly ExpeditionEventData Event = GameData.All<ExpeditionEventData>().Single();

    [Fact]
    public void TheBoatLeavesForTheIslandAndBringsEverybodyBack()
    {
        Game.RestartLater(Event.NearestSchedule.startTime + Duration.Hours(1) - Timestamp.Now, wallet => wallet.level = 16);
        App.Until(() => PromoSystem.GameEvents.OfType<ExpeditionEventPromoBehaviour>().Any());
        var promo = PromoSystem.GameEvents.OfType<ExpeditionEventPromoBehaviour>().Single();
        new FinishTutorials { only = TutorialId.ExpeditionIntro }.Run();
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Await(promo.ShowScreen());
        App.Advance(1);
        App.Click(Assert.IsType<ExpeditionEventMainScreen>(Top).StartButton.Rect);
        App.Until(() => WorldController.Instance is { CurrentScene: ExpeditionScene });
        Game.SkipScene();
        Assert.Equal(NodeState.InProgress, Expeditions.InstanceReadonly.GetNodeState(Event.expedition![(FileId)10]));

        Game.GoTo(promo.Progress!.EndTime + Duration.Seconds(1));
        App.Until(() => Top is ExpeditionEndScreen, 20);
        App.Advance(1.5f);
        App.Click(((ExpeditionEndScreen)Top).HomeButton.Rect);
        App.Until(() => WorldController.Instance is { IsAtHome: true });
    }
}
