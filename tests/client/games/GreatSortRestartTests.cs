using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests what happens to a round of the Great Sort when the game restarts or loses its connection.</summary>
public sealed class GreatSortRestartTests : GreatSortEventTests
{
    [Fact]
    public void RestartLosesTheRound()
    {
        BeginRound();
        Game.RestartLater(Duration.Zero);
        Assert.Equal(0, Progress.TriesCount);
        Assert.Equal(1, Progress.CurrentLevelIndex);
        WaitForMessageAboutLostRound();
    }

    /// <summary>The restart ends the tutorial about the free moves, which closes the board. The round is then lost as after any other restart.</summary>
    [Fact]
    public void RestartDuringATutorialLosesTheRound()
    {
        BeginRound();
        RunOutOfMoves();
        Assert.True(TutorialSystem.active);
        App.Await(Initialization.RestartGame());
        App.Advance(1);
        WaitForMessageAboutLostRound();
    }

    [Fact]
    public void WonRoundThatTheServerDoesntReceiveCountsLater()
    {
        WinRound();
        BeginRound();
        int lives = Lives;
        Connection.Current!.Filter = request => request is not Promotions.BlastEventCompleteMinigame;
        FinishRound();
        Game.RestartLater(Duration.Zero);
        Assert.Equal(1, Progress.StreakCount);
        Assert.Equal(lives, Lives);

        OpenMainScreen();
        App.Click(((MinigamesMainScreen)Top).PlayButton.Rect);
        App.Until(() => Top is BlastEventWinScreen);
        Assert.Equal(2, Progress.StreakCount);
        Assert.Equal(FirstScore + SecondScore, Progress.ScoreWithIterations);
        Assert.Equal(lives + 1, Lives);
    }

    [Fact]
    public void RoundContinuesAfterALostConnection()
    {
        WinRound();
        var board = BeginRound();
        MakeMove(board);
        int moves = board.Level!.moves;
        var back = EventManager.Instance.Wait<GameConnection.Reconnect>();
        Connection.Reconnect().Forget();
        App.Await(back);
        App.WaitForBoard(board);
        MakeMove(board);
        Assert.Equal(moves - 1, Progress.blastLevel!.moves);
        Assert.Equal(1, Progress.StreakCount);
        Assert.Equal(1, Progress.TriesCount);
    }

    /// <summary>Opens the event's main screen, where the message appears.</summary>
    void WaitForMessageAboutLostRound()
    {
        OpenMainScreen();
        App.Until(() => Top is MessageBoxPopup);
    }

    void MakeMove(BlastEventScreen board)
    {
        App.TapLargest(board);
        App.Until(() => board is { State: BlastScreen.StateType.Idle, Board.IsLocked: false });
    }
}
