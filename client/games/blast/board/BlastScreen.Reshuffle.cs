using Corvane.Gui.World;

namespace Corvane.Gui.Games;

// Shuffles the board when no tile can be removed.
public abstract partial class BlastScreen
{
    /// <summary>The maximum number of shuffles in a row. One is usually enough, because a shuffle moves two equal tiles side by side if possible.</summary>
    const int MostShuffles = 10;

    /// <summary>How long each message about the shuffling is visible, in seconds.</summary>
    const float WordTime = 1;

    static readonly Lkey NoMoves = "Nothing matches", Reshuffle = "Shuffling";

    /// <summary>Sends the request that shuffles the board. Returns the tiles that have changed places, in pairs, or null if the event has ended.</summary>
    protected abstract Task<List<BlastField.ReshuffledItem>?> ReshuffleField();

    /// <summary>Shuffles the board until a tile can be removed. Stops if the round ends or another screen covers the board.</summary>
    async Task TryReshuffleField()
    {
        for (int i = 0; i < MostShuffles; i++)
        {
            if (!active
                || _completed
                || State is StateType.Close or StateType.Reshuffle
                || Level is not { IsStarted: true, CanComplete: false, CanRemoveAny: false })
                return;
            await ReshuffleFieldOnce(ReshuffleField);
        }
        if (Level is { CanRemoveAny: false, data: var data })
            Log.Error($"No tile can be removed in {data}, even after {MostShuffles} shuffles", this);
    }

    async Task ReshuffleFieldOnce(Func<Task<List<BlastField.ReshuffledItem>?>> request)
    {
        using var busy = Board.Lock();
        using var shuffling = EnterState(StateType.Reshuffle);
        var items = await request();
        if (items is not { Count: > 0 })
            return;
        await ShowMessage(NoMoves);
        await ShowMessage(Reshuffle);
        if (IsDestroyed)
            return;
        await Board.PlayReshuffleAnim(items);
        if (!IsDestroyed)
            Board.UpdateField();
    }

    Task ShowMessage(LString words) => IsDestroyed ? Task.CompletedTask : SimpleBubble.ShowBubbleAsync(Board.Middle, words, default, WordTime);
}
