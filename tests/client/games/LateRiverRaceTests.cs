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
        JoinLeaderboard();
        int cash = Inventory.InstanceReadonly.cash;
        WinRaceAfterTheEnd(score: 10);
        App.Click(WaitFor<PlaneMiniGameWinScreen>().ContinueButton.Rect);
        TakeAwardsUntil(() => Inventory.InstanceReadonly.cash > cash);
        // Waits until all diamonds have been added.
        App.Advance(4);
        // The position depends on the points of other tests' players, but each of the first ten is awarded with diamonds.
        var diamonds = Data.awardData.leaderboardAwards.SelectMany(position => position.Awards).Where(award => award.IsCurrency(CurrencyType.Cash)).ToArray();
        Assert.InRange(Inventory.InstanceReadonly.cash - cash, diamonds.Min(award => award.amount), diamonds.Max(award => award.amount));
    }

    /// <summary>The event stays active until the player has seen the awards.</summary>
    [Fact]
    public void FirstRaceCountsEvenAfterTheEndOfTheEvent()
    {
        const int Score = 60;
        WinRaceAfterTheEnd(Score);
        LeaveWinScreen();
        App.Until(() => Top is PlaneMiniGameAwardScreen or AwardsScreen);
        Assert.Equal(Score, Event.Progress!.Score);
        TakeAwards();
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Until(() => Promotions.InstanceReadonly.GetState(Data, checkRestartable: true) != PromoState.Active);
    }

    /// <summary>Wins a race with more points than in the other tests, because their players stay on the leaderboard.</summary>
    void JoinLeaderboard()
    {
        WinRace(score: 140);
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
