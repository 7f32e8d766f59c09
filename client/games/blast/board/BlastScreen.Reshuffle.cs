using Corvane.Gui.World;

namespace Corvane.Gui.Games;

// A board on which nothing can be taken is shuffled.
public abstract partial class BlastScreen
{
    /// <summary>Two equal pieces lie side by side after the first one, unless there are none that could.</summary>
    const int MostShuffles = 10;

    /// <summary>Seconds for which each of the words is seen.</summary>
    const float WordTime = 1;

    static readonly Lkey NoMoves = "Nothing matches", Reshuffle = "Shuffling";

    /// <summary>Until something can be taken, or another screen comes over the board.</summary>
    async Task TryReshuffleField()
    {
        for (int i = 0; i < MostShuffles; i++)
        {
            if (!active || _completed || State is StateType.Close or StateType.Reshuffle || Level is not { IsStarted: true, CanComplete: false, CanRemoveAny: false })
                return;
            await ReshuffleFieldOnce(ReshuffleField);
        }
        if (Level is { CanRemoveAny: false, data: var data })
            Log.Error($"Nothing can be taken in {data}, however it is shuffled", this);
    }

    async Task ReshuffleFieldOnce(Func<Task<List<BlastField.ReshuffledItem>?>> request)
    {
        using var busy = Board.Lock();
        using var shuffling = new StateScope(this, StateType.Reshuffle);
        if (await request() is not { Count: > 0 } items)
            return;
        await Say(NoMoves);
        await Say(Reshuffle);
        if (IsDestroyed)
            return;
        await Board.PlayReshuffleAnim(items);
        if (!IsDestroyed)
            Board.UpdateField();
    }

    Task Say(LString words) => IsDestroyed ? Task.CompletedTask : SimpleBubble.ShowBubbleAsync(Board.Middle, words, default, WordTime);
}
