using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests river races during which the event ends. The player may still finish them.</summary>
public sealed class LateRiverRaceTests : RiverRaceEventTests
{
    /// <summary>The player is on the leaderboard, and gets the award for the position after the race.</summary>
    [Fact]
    public void RaceCanBeFinishedAfterTheEndOfTheEvent()
    {
        // More points than in the other tests, because their players stay on the leaderboard.
        WinRace(score: 140);
        TakeAwards();
        App.Await(ScreenController.Instance.CloseAllScreens());
        Assert.True(Event.HasLeaderboard);

        var race = OpenRace();
        App.Press(Key.Up);
        int cash = Inventory.InstanceReadonly.cash;
        Game.GoTo(Event.Progress!.EndTime + Duration.Minutes(1));
        race.CompleteLevel(score: 10);
        App.Click(WaitFor<PlaneMiniGameWinScreen>().ContinueButton.Rect);
        App.Until(() =>
        {
            TakeAward();
            return Inventory.InstanceReadonly.cash > cash;
        }, 60);
        // Waits until all diamonds have been added.
        App.Advance(4);
        Assert.InRange(Inventory.InstanceReadonly.cash, cash + 3, cash + 10);
    }

    /// <summary>The event stays active until the player has seen the awards.</summary>
    [Fact]
    public void FirstRaceCountsEvenAfterTheEndOfTheEvent()
    {
        const int score = 60;
        var race = OpenRace();
        App.Press(Key.Up);
        Game.GoTo(Event.Progress!.EndTime + Duration.Minutes(1));
        race.CompleteLevel(score);
        LeaveWinScreen();
        App.Until(() => Top is PlaneMiniGameAwardScreen or AwardsScreen);
        Assert.Equal(score, Event.Progress!.Score);
        TakeAwards();
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Until(() => Promotions.InstanceReadonly.GetState(Data, checkRestartable: true) != PromoState.Active);
    }
}
