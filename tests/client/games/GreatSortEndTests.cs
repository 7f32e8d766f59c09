/*
 * Brings a round of the event to a certain point, such as an idle board, an open offer or a win,
 * and then lets the event end there. Each test sets the rank first, plays up to its point through
 * the helpers at the end of the class, and waits until the screen is unlocked where it needs to
 * click. It then calls the inherited EndEventAndCheck with the seconds past the end and, in most
 * tests, the player's next move or click.
 */
using Corvane.Gui.Games;

namespace Corvane.Client.Tests;

/// <summary>Ends the event with the Great Sort in many situations. The player must always get back to the main screen without paying.</summary>
public sealed class GreatSortEndTests : MinigameEndTests<BlastEventData>
{
    /// <summary>A round in which the player can use tools such as the <see cref="Rake"/>.</summary>
    const int RoundWithTools = 8;

    static BlastExpendableItemData Rake => GameData.All<BlastExpendableItemData>().First()!;

    [Theory, MemberData(nameof(Endings))]
    public void EventEndsBeforeAMove(int secondsPastEnd, bool hasRank)
    {
        SetRank(hasRank);
        var board = StartRound();
        EndEventAndCheck(secondsPastEnd, () => App.TapLargest(board));
    }

    [Theory, MemberData(nameof(Endings))]
    public void EventEndsBeforeThePlayerUsesARake(int secondsPastEnd, bool hasRank)
    {
        SetRank(hasRank);
        // With a rake in stock, the click below selects it for use. Without one, the same click
        // opens the screen that sells it.
        Give(ItemStack.BlastExpendable(Rake, 1));
        var board = StartRoundWithTools();
        App.Click(board.GetExpendableView(Rake)!.Rect);
        App.Until(() => board.State == BlastScreen.StateType.ApplyExpendable);
        // The board now waits for a target, so this tap would use the rake instead of making a
        // move.
        EndEventAndCheck(secondsPastEnd, () => App.TapLargest(board));
    }

    [Theory, MemberData(nameof(Endings))]
    public void EventEndsBeforeThePlayerBuysARake(int secondsPastEnd, bool hasRank)
    {
        SetRank(hasRank);
        App.Click(StartRoundWithTools().GetExpendableView(Rake)!.Rect);
        App.Until(() => Top is BlastEventBuyScreen { Locked: false });
        // The argument is evaluated before the call, while the buy screen is still on top.
        EndEventAndCheck(secondsPastEnd, nextClick: ((BlastEventBuyScreen)Top).BuyButton.Rect);
    }

    [Theory, MemberData(nameof(Endings))]
    public void EventEndsBeforeThePlayerConfirmsToLeaveTheBoard(int secondsPastEnd, bool hasRank)
    {
        SetRank(hasRank);
        App.Click(StartRound().Cross.Rect);
        App.Until(() => Top is BlastEventCompleteScreen { Locked: false });
        EndEventAndCheck(secondsPastEnd, nextClick: ((BlastEventCompleteScreen)Top).LeaveButton.Rect);
    }

    [Theory, MemberData(nameof(Endings))]
    public void EventEndsBeforeThePlayerBuysMoves(int secondsPastEnd, bool hasRank)
    {
        SetRank(hasRank);
        StartRound();
        // Zero moves without a win make the game offer more moves.
        new SkipSorting { moves = 0 }.Run();
        App.Until(() => Top is BlastEventMovesScreen { Locked: false });
        EndEventAndCheck(secondsPastEnd, nextClick: ((BlastEventMovesScreen)Top).BuyButton.Rect);
    }

    [Theory, MemberData(nameof(Endings))]
    public void EventEndsWhenARoundIsWon(int secondsPastEnd, bool hasRank)
    {
        SetRank(hasRank);
        WinRound();
        // Nothing waits for the win screen here, unlike in the next test.
        EndEventAndCheck(secondsPastEnd);
    }

    [Theory, MemberData(nameof(Endings))]
    public void EventEndsWhileTheScoreIsShown(int secondsPastEnd, bool hasRank)
    {
        SetRank(hasRank);
        WinRound();
        App.Until(() => Top is BlastEventWinScreen { Locked: false });
        EndEventAndCheck(secondsPastEnd);
    }

    BlastEventScreen StartRoundWithTools()
    {
        // Must run before the round starts, because it selects which round the play button opens.
        new ChooseSortingRound { round = RoundWithTools }.Run();
        return StartRound();
    }

    BlastEventScreen StartRound()
    {
        App.Click(OpenEvent().PlayButton.Button.Rect);
        App.Until(() => Top is BlastEventScreen { State: BlastScreen.StateType.Idle, Locked: false });
        return (BlastEventScreen)Top;
    }

    /// <summary>
    /// Returns without waiting for the screen with the score.
    /// </summary>
    void WinRound()
    {
        StartRound();
        new SkipSorting { moves = 5, wins = true }.Run();
    }
}
