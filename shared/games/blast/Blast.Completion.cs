namespace Corvane.Modules;

// The end of a round. A victory brings a reward, and counts for the daily rewards.
public sealed partial class Blast
{
    /// <summary>Raised when the player has won a round in the sorting yard.</summary>
    public readonly record struct EarnBlastReward(ItemStack[] rewards) : IServerEvent;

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

    /// <summary>Ends the round. The player has won if all goals are reached.</summary>
    public sealed class Complete : Request<CompleteResponse>
    {
        /// <summary>The offset of the device's time zone from UTC.</summary>
        public Duration timezone;

        protected override void Process(Blast blast, CompleteResponse response)
        {
            if (blast.level?.IsStarted != true)
                Fail("Level not started");
            var level = blast.level;
            int today = GameTime.CurrentDay(timezone.ClampTimezone());
            blast.plays++;
            response.unlockReward = blast.TryUnlockDaily();
            bool hasUnlocked = response.unlockReward != null;
            if (level.CompleteLevel())
                blast.RewardVictory(level, today, response);
            else if (hasUnlocked)
                response.dailyRewards = blast.GrantDailyRewards(today); // For the rounds that the player has won earlier on this day.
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

    /// <summary>Gives the player the rewards for a victory, and prepares the next level.</summary>
    void RewardVictory(EcoBlastLevel won, int today, CompleteResponse response)
    {
        if (BlastData.Instance.GetRewardChest() is { } chest)
            response.levelReward = Award(chest, new TransactionInfo(TransactionSource.BlastReward, won.data.itemId, customLocation: LocationType.Main));
        response.dailyRewards = GrantDailyRewards(today, newVictories: 1);
        DispatchServerEvent(new EarnBlastReward(response.levelReward ?? []));
        DispatchServerEvent(new Quests.QuestTriggerEvent(Quests.QuestTrigger.BlastLevelCompleted));
        TryCreateLevel();
    }
}
