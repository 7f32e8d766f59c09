namespace Corvane.Modules;

// What a player does in the sorting yard.
public sealed partial class Blast
{
    /// <summary>The board of the first lesson, by column and row.</summary>
    static readonly int[,] TutorialField =
    {
        { 0, 0, 2, 1, 3 },
        { 0, 3, 3, 2, 3 },
        { 0, 0, 0, 3, 1 },
        { 0, 0, 0, 0, 0 },
        { 0, 0, 0, 0, 0 },
    };

    /// <summary>A level was won.</summary>
    public readonly record struct EarnBlastReward(ItemStack[] rewards) : IServerEvent;

    public sealed class RemoveTileResponse : Response
    {
        /// <summary>None when nothing happened.</summary>
        public BlastFieldChanges? changes;
    }

    public sealed class ReshuffleResponse : Response
    {
        public List<BlastField.ReshuffledItem>? items;
    }

    public sealed class CompleteResponse : Response
    {
        /// <summary>None for a lost level, unless it has unlocked them.</summary>
        public List<DailyReward>? dailyRewards;

        /// <summary>Given when the awards of the day were unlocked.</summary>
        public ItemStack[]? unlockReward;

        /// <summary>None for a lost level.</summary>
        public ItemStack[]? levelReward;

        [SharedSerializable(SharedSerializableMode.Public)]
        public sealed class DailyReward
        {
            public ItemStack[] reward = [];

            /// <summary>The levels of the day that it was given for.</summary>
            public int completed;
        }
    }

    /// <summary>Begins a round. One that is under way is given up.</summary>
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

    /// <summary>Taps a cell.</summary>
    public sealed class RemoveTile : Request<RemoveTileResponse>
    {
        public int x;
        public int y;

        protected override void Process(Blast blast, RemoveTileResponse response) =>
            response.changes = blast.GetLevel().RemoveTile(x, y, TransactionSource.BlastBonusReward);
    }

    /// <summary>Shuffles a board on which nothing can be taken.</summary>
    public sealed class Reshuffle : Request<ReshuffleResponse>
    {
        protected override void Process(Blast blast, ReshuffleResponse response) => response.items = blast.GetLevel().ReshuffleField();
    }

    /// <summary>Uses something on a cell. There is nothing of the kind in the yard yet.</summary>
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

    /// <summary>Buys moves for a player who has none left.</summary>
    public sealed class BuyMoves : Request
    {
        protected override void Process(Blast blast)
        {
            var level = blast.GetLevel();
            level.BuyMoves(level.GetMovesCost(), new TransactionInfo(
                TransactionSource.BlastBuyExtraMoves, level.data.itemId, level.buyMoves + 1, AnalyticsBlastDetails.ToJsonString(level)));
        }
    }

    /// <summary>Ends the round. It was won if all goals are reached.</summary>
    public sealed class Complete : Request<CompleteResponse>
    {
        /// <summary>Of the device.</summary>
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
                // Rounds that were won before count, too.
                blast.SetDay(today);
                response.dailyRewards = blast.GrantDailyRewards();
            }
            CoreEventBehaviour.BlastReward.TryDispatch(response.levelReward, response.unlockReward, response.dailyRewards?.SelectMany(daily => daily.reward).ToArray());
        }
    }

    /// <summary>Begins a new day, and gives what is due.</summary>
    public sealed class UpdateRewards : Request
    {
        /// <inheritdoc cref="Complete.timezone"/>
        public Duration timezone;

        protected override void Process(Blast blast)
        {
            blast.SetDay(GameTime.CurrentDay(timezone.ClampTimezone()));
            blast.TryUnlockDaily();
            blast.GrantDailyRewards();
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
        SetDay(today);
        dailyCompleted++;
        response.dailyRewards = GrantDailyRewards();
        DispatchServerEvent(new EarnBlastReward(response.levelReward ?? []));
        DispatchServerEvent(new Quests.QuestTriggerEvent(Quests.QuestTrigger.BlastLevelCompleted));
        TryCreateLevel();
    }
}
