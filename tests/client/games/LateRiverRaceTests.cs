using Corvane.Contracts;
using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests river races during which the event ends. The player may still finish them.</summary>
public sealed class LateRiverRaceTests : RiverRaceEventTests
{
    public LateRiverRaceTests() => ForgetOtherPlayers();

    /// <summary>The player is alone on the leaderboard, and gets the award for the first position after the race.</summary>
    [Fact]
    public void RaceCanBeFinishedAfterTheEndOfTheEvent()
    {
        // Players join the leaderboard with the first award for their points.
        WinRace(score: Data.awardData.personalAwards[0].scorePeriod);
        TakeAwards();
        App.Await(ScreenController.Instance.CloseAllScreens());
        Assert.True(Event.HasLeaderboard);

        int cash = Inventory.InstanceReadonly.cash;
        // The race also completes the next stage, whose award comes before the one for the position.
        WinRaceAfterTheEnd(score: Data.awardData.personalAwards[1].scorePeriod);
        App.Click(WaitFor<PlaneMiniGameWinScreen>().ContinueButton.Rect);
        TakeAwardsUntil(() => Inventory.InstanceReadonly.cash > cash);
        // Waits until all diamonds have been added.
        App.Advance(4);
        int award = Data.awardData.leaderboardAwards[0].Awards.Single(award => award.IsCurrency(CurrencyType.Cash)).amount;
        Assert.Equal(cash + award, Inventory.InstanceReadonly.cash);
    }

    /// <summary>The event stays active until the player has seen the awards.</summary>
    [Fact]
    public void FirstRaceCountsEvenAfterTheEndOfTheEvent()
    {
        const int score = 60;
        WinRaceAfterTheEnd(score);
        LeaveWinScreen();
        App.Until(() => Top is PlaneMiniGameAwardScreen or AwardsScreen);
        Assert.Equal(score, Event.Progress!.Score);
        TakeAwards();
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Until(() => Promotions.InstanceReadonly.GetState(Data, checkRestartable: true) != PromoState.Active);
    }

    /// <summary>Deletes the event's leaderboards. They exist as long as the process, with the players of all tests.</summary>
    void ForgetOtherPlayers()
    {
        // The server uses the leaderboards on another thread, so it must be idle.
        App.Until(() => Connection.Current!.RequestsCount == 0);
        var service = SharedLogicCore.Instance!.ServiceLocator!.Resolve<ITLEScheduler>();
        if (App.Await(service.GetTLEInstance(Event.Progress!.guid!)) is not { } run)
            return;
        var properties = App.Await(run.GetProperties());
        App.Await(service.DeleteTLE(run.Id));
        App.Await(service.CreateTLE(properties));
    }

    /// <summary>Starts to fly a race, lets the event end, and wins the race a minute later.</summary>
    void WinRaceAfterTheEnd(int score)
    {
        var race = OpenRace();
        App.Press(Key.Up);
        Game.GoTo(Event.Progress!.EndTime + Duration.Minutes(1));
        race.CompleteLevel(score);
    }
}
