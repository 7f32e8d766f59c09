namespace Corvane.Modules;

// The requests with which the player starts and plays a round. Blast.Completion.cs contains the end of the round, with its rewards.
public sealed partial class Blast
{
    /// <summary>The board of the tutorial. Each line is a column, not a row.</summary>
    /// <remarks>0 is a random tile, and 1 to 3 are different kinds. 3 is the kind that the level's first goal asks for, if any.</remarks>
    static readonly int[,] TutorialField =
    {
        { 0, 0, 2, 1, 3 },
        { 0, 3, 3, 2, 3 },
        { 0, 0, 0, 3, 1 },
        { 0, 0, 0, 0, 0 },
        { 0, 0, 0, 0, 0 },
    };

    public sealed class RemoveTileResponse : Response
    {
        /// <summary>The changes on the board, or null if nothing was removed.</summary>
        public BlastFieldChanges? changes;
    }

    public sealed class ReshuffleResponse : Response
    {
        public List<BlastField.ReshuffledItem>? items;
    }

    /// <summary>Starts a round. If another round is still running, it is given up.</summary>
    public sealed class Start : Request
    {
        protected override void Process(Blast blast)
        {
            var level = blast.GetLevel();
            Inventory.Instance.Spend(level.LevelCost, new TransactionInfo(TransactionSource.BlastStart, level.data.itemId, customLocation: LocationType.Main));
            bool isTutorial = !Tutorial.InstanceReadonly.IsFinished(TutorialId.Blast);
            level.Start(isTutorial ? level.CreateTutorialField(TutorialField) : null);
            CoreEventBehaviour.TrySimpleDispatch(CoreEventRecycleDayData.EventType.BlastStart, ItemId.None, 1);
        }
    }

    /// <summary>Removes the block of equal tiles, or the bonus tile, that the player has clicked.</summary>
    public sealed class RemoveTile : Request<RemoveTileResponse>
    {
        public int x;
        public int y;

        protected override void Process(Blast blast, RemoveTileResponse response) =>
            response.changes = blast.GetLevel().RemoveTile(x, y, TransactionSource.BlastBonusReward);
    }

    /// <summary>Shuffles the board. Allowed only if no tile can be removed.</summary>
    public sealed class Reshuffle : Request<ReshuffleResponse>
    {
        protected override void Process(Blast blast, ReshuffleResponse response) => response.items = blast.GetLevel().ReshuffleField();
    }

    /// <summary>Uses an item, such as a rake, on a cell. Always refused, because such items can only be used in events.</summary>
    public sealed class ApplyExpendable : Request<RemoveTileResponse>
    {
        public BlastExpendableItemData? expendableItem;
        public int x;
        public int y;

        protected override void Process(Blast blast, RemoveTileResponse response) =>
            Fail($"Cannot apply expendable {((ItemId)expendableItem).ToKeyString()}");
    }

    /// <summary>Buys more moves. Allowed only if the player has none left.</summary>
    public sealed class BuyMoves : Request
    {
        protected override void Process(Blast blast)
        {
            var level = blast.GetLevel();
            int purchaseNumber = level.buyMoves + 1;
            level.BuyMoves(level.GetMovesCost(), new TransactionInfo(
                TransactionSource.BlastBuyExtraMoves, level.data.itemId, purchaseNumber, AnalyticsBlastDetails.ToJsonString(level)));
        }
    }

    /// <summary>Returns the current level. The request fails if there is none.</summary>
    internal EcoBlastLevel GetLevel()
    {
        if (level == null)
            RequestBase.Fail("No level");
        return level;
    }
}
