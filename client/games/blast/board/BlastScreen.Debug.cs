using Corvane.Services;

namespace Corvane.Gui.Games;

// A developer panel with cheats for the current round.
public abstract partial class BlastScreen : IDebugWidget
{
    int _cheatMoves;
    bool _cheatLastMove;

    public virtual bool DebugEnabled => true;

    public virtual void DebugGUI(DebugGui gui)
    {
        gui.Label(this);
        gui.Text($"Blast Level: {Level?.data.assetName ?? "None"}");
        using (gui.BeginHorizontalWithLabel("Moves"))
        {
            _cheatMoves = gui.IntField(_cheatMoves, maxWidth: 50);
            if (gui.Button("Set"))
                CheatMoves(_cheatMoves).Forget();
        }
        using (gui.Row())
        {
            if (gui.Button("Complete level"))
                CheatCompleteLevel(_cheatLastMove).Forget();
            gui.Toggle("Last Move", ref _cheatLastMove);
        }
        if (gui.Button("Reshuffle field"))
            ReshuffleFieldOnce(CheatReshuffleField).Forget();
        if (gui.Button("Create new field"))
            CheatCreateField().Forget();
        if (gui.Button("Show best to remove"))
            ShowBest().Forget();
    }

    /// <summary>Sets the number of remaining moves.</summary>
    protected abstract Task CheatMoves(int moves);

    /// <summary>Reaches all goals, which wins the round. If <paramref name="lastMove"/> is true, no moves remain, as if the last one had won it.</summary>
    protected abstract Task CheatCompleteLevel(bool lastMove);

    /// <summary>Shuffles the board even if tiles can be removed. Returns the same as <see cref="ReshuffleField"/>.</summary>
    protected abstract Task<List<BlastField.ReshuffledItem>?> CheatReshuffleField();

    protected abstract Task CheatCreateField();

    /// <summary>Requests the position of the tile whose removal helps the goals most. Its coordinates are negative if no tile can be removed.</summary>
    protected abstract Task<Vector2Int> CheatGetBlastBestToRemove();

    /// <summary>Shows the values of a new level in the panel's fields. The event has another field, for the winning streak.</summary>
    protected virtual void ResetCheats() => (_cheatMoves, _cheatLastMove) = (Level?.moves ?? 0, false);

    /// <summary>Replaces the level on the board by the one that <paramref name="levelGetter"/> creates in the profile. Only the event uses this.</summary>
    protected async Task CheatSetLevel(Func<Task<BlastLevel>> levelGetter)
    {
        using var cheating = EnterState(StateType.Cheat);
        Level = await levelGetter();
        ResetCheats();
        Board.UpdateField();
        Progress.Setup(CreateProgressData());
    }

    /// <summary>Darkens all tiles except the one whose removal helps the goals most. The next move restores their colours.</summary>
    async Task ShowBest()
    {
        var position = await CheatGetBlastBestToRemove();
        if (position.x < 0)
            return;
        Board.SetTutorialTintActive(true);
        Board.GetView(position)?.SetTutorialTintActive(false);
    }
}
