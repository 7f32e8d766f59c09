using Corvane.Contracts;
using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests river races during which the event ends. The player may still finish them.</summary>
public sealed class LateRiverRaceTests : RiverRaceEventTests
{
    public LateRiverRaceTests() => ForgetOtherPlayers();

    static int Cash => Inventory.InstanceReadonly.cash;

    /// <summary>The player is alone on the leaderboard, and gets the award for the first position after the race.</summary>
    [Fact]
    public void LeaderboardIsAwardedAfterALateRace()
    {
        JoinLeaderboard();
        int award = Data.awardData.leaderboardAwards[0].Awards.Single(award => award.IsCurrency(CurrencyType.Cash)).amount;
        int expected = Cash + award;
        // These points complete the next stage. Its award contains no diamonds, and comes before the one for the position.
        WinRaceAfterTheEnd(GetPointsForStage(1));
        App.Click(WaitFor<PlaneMiniGameWinScreen>().ContinueButton.Rect);
        TakeAwardsUntil(() => Cash >= expected);
        // No more diamonds may follow.
        App.Advance(4);
        Assert.Equal(expected, Cash);
    }

    /// <summary>The event ends during the player's first race. It stays active until the player has seen the awards for this race.</summary>
    [Fact]
    public void FirstRaceCountsEvenAfterTheEndOfTheEvent()
    {
        int score = GetPointsForStage(0);
        WinRaceAfterTheEnd(score);
        LeaveWinScreen();
        App.Until(() => Top is PlaneMiniGameAwardScreen or AwardsScreen);
        Assert.Equal(score, Event.Progress!.Score);
        TakeAwards();
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Until(() => Promotions.InstanceReadonly.GetState(Data, checkRestartable: true) != PromoState.Active);
    }

    /// <summary>Returns how many points a stage needs after the previous one. Each stage gives an award.</summary>
    static int GetPointsForStage(int index) => Data.awardData.personalAwards[index].scorePeriod;

    /// <summary>Deletes the event's leaderboards, which exist as long as the process, with the players of earlier tests.</summary>
    void ForgetOtherPlayers()
    {
        // The server uses the leaderboards on another thread, so it must be idle.
        App.Until(() => Connection.Current!.RequestsCount == 0);
        // This service runs all events with leaderboards. It calls them TLE, for "time-limited event".
        var service = SharedLogicCore.Instance!.ServiceLocator!.Resolve<ITLEScheduler>();
        var run = App.Await(service.GetTLEInstance(Event.Progress!.guid!));
        if (run == null)
            return;
        // Only the whole event can be deleted, so it must be created again.
        var properties = App.Await(run.GetProperties());
        App.Await(service.DeleteTLE(run.Id));
        App.Await(service.CreateTLE(properties));
    }

    /// <summary>Wins a race with the points for the first award. With these, the player also joins the leaderboard.</summary>
    void JoinLeaderboard()
    {
        WinRace(GetPointsForStage(0));
        TakeAwards();
        App.Await(ScreenController.Instance.CloseAllScreens());
        Assert.True(Event.HasLeaderboard);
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
