namespace Corvane.Modules;

// Requests for the moves in events with the tile puzzle. BlastEventPromoProgress and its level contain the rules.
// StartMinigame starts a game, SkipFailRequest continues it when no moves are left, and BlastEventCompleteMinigame ends it.
public sealed partial class Promotions
{
    /// <summary>Removes the block of equal tiles, or the bonus tile, that the player has clicked.</summary>
    public sealed class BlastEventRemoveTile : Request<Blast.RemoveTileResponse>
    {
        public EventData? data;

        /// <summary>The column of the cell, from the left.</summary>
        public int x;

        /// <summary>The row of the cell, from the top.</summary>
        public int y;

        protected override void Process(Promotions promotions, Blast.RemoveTileResponse response)
        {
            var level = promotions.GetBlastProgress(data).GetLevel();
            // If a bonus tile brings more moves, analytics record them with this source.
            response.changes = level.RemoveTile(x, y, TransactionSource.BlastBonusReward);
        }
    }

    /// <summary>Shuffles the board. Allowed only if no tile can be removed.</summary>
    public sealed class BlastEventReshuffleField : Request<Blast.ReshuffleResponse>
    {
        public EventData? data;

        protected override void Process(Promotions promotions, Blast.ReshuffleResponse response) =>
            response.items = promotions.GetBlastProgress(data).GetLevel().ReshuffleField();
    }

    /// <summary>Uses up an item, such as a rake, on one cell of the board. This doesn't cost a move.</summary>
    public sealed class BlastEventApplyExpendable : Request<Blast.RemoveTileResponse>
    {
        public EventData? data;
        public BlastExpendableItemData? expendableItem;

        /// <inheritdoc cref="BlastEventRemoveTile.x"/>
        public int x;

        /// <inheritdoc cref="BlastEventRemoveTile.y"/>
        public int y;

        protected override void Process(Promotions promotions, Blast.RemoveTileResponse response) =>
            response.changes = promotions.GetBlastProgress(data).ApplyExpendable(expendableItem, x, y);
    }

    /// <summary>Returns the progress of the event. Fails the request if the event's time is up, because no move is possible then.</summary>
    BlastEventPromoProgress GetBlastProgress(EventData? data) => GetBeforeEnd<BlastEventPromoProgress>(data);
}
