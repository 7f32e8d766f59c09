using Corvane.Events;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

// Ends the round when the player has won or runs out of moves, and when the event is over. BlastScreen.Closing.cs then closes the screen.
public abstract partial class BlastScreen
{
    /// <summary>Whether the round has ended, because it was won, lost or left. The screen may still be showing the last animations.</summary>
    bool _completed;

    /// <summary>Offers more moves to a player who has none left. Returns the moves that the player got, or an empty stack.</summary>
    protected abstract Task<ItemStack> ShowBuyMovesScreen();

    /// <summary>Ends the round if it is won or lost. Otherwise, shuffles the board if necessary.</summary>
    /// <param name="canComplete">Whether the round is won.</param>
    /// <param name="enoughMoves">Whether the player has any moves left. If not, the player can buy some.</param>
    async Task OnLevelChanged(bool canComplete, bool enoughMoves)
    {
        if (_completed)
            return;
        if (!canComplete && !enoughMoves)
            enoughMoves = await TryBuyMoves();
        if (!canComplete && enoughMoves)
        {
            await TryReshuffleField();
            return;
        }
        _completed = true;
        if (canComplete)
            // The request runs while the screen shows the end of the round. OnClose awaits the same task and logs its errors.
            _ = CompleteOnce();
        // If the event has ended while the player was buying moves, EndRound closes the screen, too. The second call does nothing.
        Close();
    }

    async Task<bool> TryBuyMoves()
    {
        ItemStack bought;
        using (EnterState(StateType.BuyMoves))
        using (Board.Lock())
            bought = await ShowBuyMovesScreen();
        if (bought.exists)
            DropSystem.Drop([bought], Board.Middle.ScreenAt(.5f, .5f), this, waitDelay: 0);
        return bought.exists;
    }

    /// <summary>Ends the round without asking the player, because the event is over.</summary>
    protected async Task EndRound()
    {
        _completed = true;
        // Dialogs above the board are closed first. Close would wait for them, but it locks all screens, so the player couldn't close them.
        await ForcedClosing.Uncover(this);
        Close();
        // Waits until the screen has closed, because the event shows its results as soon as this method ends.
        await this;
    }
}
