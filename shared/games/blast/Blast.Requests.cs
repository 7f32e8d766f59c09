namespace Corvane.Modules;

public sealed partial class Blast
{
    /// <summary>The board of the first tutorial, as [column, row]. The numbers mean the same as in <see cref="BlastLevel.CreateTutorialField"/>.</summary>
    static readonly int[,] TutorialField =
    {
        { 0, 0, 2, 1, 3 },
        { 0, 3, 3, 2, 3 },
        { 0, 0, 0, 3, 1 },
        { 0, 0, 0, 0, 0 },
        { 0, 0, 0, 0, 0 },
    };

    /// <summary>Raised when the player has won a round in the sorting yard.</summary>
    public readonly record struct EarnBlastReward(ItemStack[] rewards) : IServerEvent;

    public sealed class RemoveTileResponse : Response
    {
        /// <summary>The changes on the board, or null if nothing was removed.</summary>
        public BlastFieldChanges? changes;
    }

    public sealed class ReshuffleResponse : Response
    {
        public List<BlastField.ReshuffledItem>? items;
    }

    public sealed class CompleteResponse : Response
    {
        /// <summary>The daily rewards that the player has received. Null after a lost round, unless that round has unlocked the daily rewards.</summary>
        public List<DailyReward>? dailyRewards;

        /// <summary>The items that the player gets because this round has unlocked the daily rewards. Null if it hasn't.</summary>
        public ItemStack[]? unlockReward;

        /// <summary>The reward for winning the round. Null after a lost round.</summary>
        public ItemStack[]? levelReward;

        [SharedSerializable(SharedSerializableMode.Public)]
        public sealed class DailyReward
        {
            public ItemStack[] reward = [];

            /// <summary>The number of rounds that the player had to win on one day for this reward.</summary>
            public int completed;
        }
    }

    /// <summary>Starts a round. If another round is still running, it is given up.</summary>
    public sealed class Start : Request
    {
        protected override void Process(Blast blast)
        {
            var level = blast.GetLevel();
            Inventory.Instance.Spend(level.LevelCost, new TransactionInfo(TransactionSource.BlastStart, level.data.itemId, customLocation: LocationType.Main));
            level.Start(Tutorial.InstanceReadonly.IsFinished(TutorialId.Blast) ? null : level.CreateTutorialField(TutorialField));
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

    /// <summary>Uses an item, such as a rake, on a cell. Always refused, because the sorting yard doesn't offer such items yet.</summary>
    public sealed class ApplyExpendable : Request<RemoveTileResponse>
    {
        public BlastExpendableItemData? expendableItem;
        public int x;
        public int y;

        protected override void Process(Blast blast, RemoveTileResponse response)
        {
            if (expendableItem == null || !AvailableExpendables.Contains(expendableItem))
                throw new AssertionException($"Cannot apply expendable {((ItemId)expendableItem).ToKeyString()}");
            response.changes = blast.GetLevel().ApplyExpendable(expendableItem, x, y, LocationType.Blast, 0, null);
        }
    }

    /// <summary>Buys more moves. Allowed only if the player has none left.</summary>
    public sealed class BuyMoves : Request
    {
        protected override void Process(Blast blast)
        {
            var level = blast.GetLevel();
            level.BuyMoves(level.GetMovesCost(), new TransactionInfo(
                TransactionSource.BlastBuyExtraMoves, level.data.itemId, level.buyMoves + 1, AnalyticsBlastDetails.ToJsonString(level)));
        }
    }

    /// <summary>Ends the round. The player has won if all goals are reached.</summary>
    public sealed class Complete : Request<CompleteResponse>
    {
        /// <summary>The offset of the device's time zone from UTC.</summary>
        public Duration timezone;

        protected override void Process(Blast blast, CompleteResponse response)
        {
            if (blast.level is not { IsStarted: true } level)
                throw new AssertionException("Level not started");
            int today = GameTime.CurrentDay(timezone.ClampTimezone());
            blast.plays++;
            response.unlockReward = blast.TryUnlockDaily();
            if (level.CompleteLevel())
                blast.Reward(level, today, response);
            else if (response.unlockReward != null)
            {
                // The daily rewards are unlocked now. Rounds that the player has won earlier on this day count for them, too.
                response.dailyRewards = blast.GrantDailyRewards(today);
            }
            CoreEventBehaviour.BlastReward.TryDispatch(
                response.levelReward,
                response.unlockReward,
                response.dailyRewards?.SelectMany(daily => daily.reward).ToArray());
        }
    }

    /// <summary>Gives rewards that the player has earned but not received. Before that, resets the daily rewards if a new day has started.</summary>
    public sealed class UpdateRewards : Request
    {
        /// <inheritdoc cref="Complete.timezone"/>
        public Duration timezone;

        protected override void Process(Blast blast)
        {
            blast.TryUnlockDaily();
            blast.GrantDailyRewards(GameTime.CurrentDay(timezone.ClampTimezone()));
        }
    }

    EcoBlastLevel GetLevel()
    {
        if (level == null)
            RequestBase.Fail("No level");
        return level;
    }

    void Reward(EcoBlastLevel won, int today, CompleteResponse response)
    {
        if (BlastData.Instance.GetRewardChest() is { } chest)
            response.levelReward = Award(chest, new TransactionInfo(TransactionSource.BlastReward, won.data.itemId, customLocation: LocationType.Main));
        response.dailyRewards = GrantDailyRewards(today, newVictories: 1);
        DispatchServerEvent(new EarnBlastReward(response.levelReward ?? []));
        DispatchServerEvent(new Quests.QuestTriggerEvent(Quests.QuestTrigger.BlastLevelCompleted));
        TryCreateLevel();
    }
}
