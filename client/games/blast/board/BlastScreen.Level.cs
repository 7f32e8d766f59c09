namespace Corvane.Gui.Games;

// The level on the board. Setup shows it at the start of a round. Later, it can also change without a move, for example after a reconnection.
public abstract partial class BlastScreen
{
    /// <summary>The level on the board. Null before the first round, and if the profile no longer contains the round.</summary>
    public BlastLevel? Level { get => Board.Level; private set => Board.Level = value; }

    /// <summary>The level in the player's profile. It can be a new object after a patch or a reconnection.</summary>
    protected abstract BlastLevel? CurrentLevel { get; }
    protected abstract BlastProgressPanelView.Data CreateProgressData();

    /// <summary>Updates the board to match the profile, but only while it is idle. Closes the screen if the profile no longer contains the round.</summary>
    protected void OnModuleChanged()
    {
        // A completed round can still be idle, if the screen waits for a dialog before it closes.
        if (State != StateType.Idle || _completed)
            return;
        Level = CurrentLevel;
        if (Level is not { IsStarted: true } level)
        {
            // The round no longer exists in the profile. Close therefore doesn't ask whether to leave it.
            Close();
            return;
        }
        Board.UpdateField();
        Progress.UpdateView(level);
        OnLevelChanged(level.CanComplete, enoughMoves: level.moves > 0).Forget();
    }
}
