/*
 * Lets the event end at awkward moments of a round, and checks that wins and awards still count
 * and that open boards close. Each test begins or wins rounds with the methods of the base class,
 * then moves the clock to or past Progress.EndTime and waits for the screen that must follow.
 */
using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests rounds of the Great Sort during which the event ends.</summary>
public sealed class LateGreatSortTests : GreatSortEventTests
{
    /// <summary>The event ends while the animation after the last move is still playing.</summary>
    [Fact]
    public void RoundThatIsWonInTheLastSecondCounts()
    {
        BeginRound();
        // One second is left, so the winning move is made in time while its animation outlasts the
        // event.
        Game.GoTo(Progress.EndTime - Duration.Seconds(1));
        FinishRound();
        App.Frames(2);
        Game.GoTo(Progress.EndTime);
        App.Until(() => Top is BlastEventWinScreen { Locked: false } && !ScreenController.Instance.Locked);
        Assert.Equal(FirstScore, Progress.ScoreWithIterations);
        App.Click(((BlastEventWinScreen)Top).ContinueButton.Rect);
        App.Until(() => Top is MinigamesMainScreen { Locked: false, Score.Trail.Score: "50/60" });
    }

    /// <summary>The first ten players on the leaderboard get diamonds.</summary>
    [Fact]
    public void PositionOnTheLeaderboardIsAwardedDuringARound()
    {
        WinRound();
        WinRound();
        BeginRound();
        // Read after the two wins, so the increase below comes from the position and not from the
        // rounds.
        int cash = Inventory.InstanceReadonly.cash;
        EndEvent();
        App.Click(WaitFor<AwardsScreen>().CollectButton.Rect);
        Assert.True(Inventory.InstanceReadonly.cash > cash);
        App.Advance(1);
        App.Until(() => !DropSystem.Active);
    }

    [Fact]
    public void OfferForMovesClosesWithItsBoard()
    {
        var board = BeginRound();
        RunOutOfMoves();
        EndEvent();
        WaitForClosedBoard(board);
    }

    [Fact]
    public void QuestionWhetherToLeaveClosesWithItsBoard()
    {
        var board = BeginRound();
        App.Click(board.Cross.Rect);
        WaitFor<BlastEventCompleteScreen>();
        EndEvent();
        WaitForClosedBoard(board);
    }

    void EndEvent() => Game.GoTo(Progress.EndTime + Duration.Minutes(1));

    /// <summary>
    /// Waits until the controller is idle too, so a dialog left over the board would fail the test.
    /// </summary>
    void WaitForClosedBoard(BlastEventScreen board) => App.Until(() => !board.opened && !ScreenController.Instance.IsBusy);
}
