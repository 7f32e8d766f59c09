using Corvane.Services;

namespace Corvane.Gui.Games;

// A developer panel with cheats for the current round.
public abstract partial class BlastScreen : IDebugWidget
{
    const float FieldWidth = 50;

    int _cheatMoves;
    bool _cheatLastMove;

    public virtual bool DebugEnabled => true;

    public virtual void DebugGUI(DebugGui gui)
    {
        gui.Label(this);
        gui.Text($"Blast Level: {Level?.data.assetName ?? "None"}");
        using (gui.BeginHorizontalWithLabel("Moves"))
        {
            _cheatMoves = gui.IntField(_cheatMoves, FieldWidth);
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

    protected abstract Task CheatMoves(int moves);

    protected abstract Task CheatCompleteLevel(bool lastMove);

    protected abstract Task<List<BlastField.ReshuffledItem>?> CheatReshuffleField();

    protected abstract Task CheatCreateField();

    /// <summary>Requests the position of the tile whose removal helps the goals most. Its coordinates are negative if no tile can be removed.</summary>
    protected abstract Task<Vector2Int> CheatGetBlastBestToRemove();

    protected virtual void ResetCheats() => (_cheatMoves, _cheatLastMove) = (Level?.moves ?? 0, false);

    /// <summary>Replaces the level on the board.</summary>
    /// <param name="levelGetter">Creates the new level in the profile and returns it.</param>
    protected async Task CheatSetLevel(Func<Task<BlastLevel>> levelGetter)
    {
        using var cheating = EnterState(StateType.Cheat);
        Level = await levelGetter();
        ResetCheats();
        Board.UpdateField();
        Progress.Setup(CreateProgressData());
    }

    /// <summary>Darkens all tiles except the one whose removal helps the goals most.</summary>
    async Task ShowBest()
    {
        var position = await CheatGetBlastBestToRemove();
        if (position.x < 0)
            return;
        Board.SetTutorialTintActive(true);
        Board.GetView(position)?.SetTutorialTintActive(false);
    }
}
