namespace Corvane.Modules;

// The end of a round in the sorting yard, with its rewards. Blast.DailyRewards.cs determines which daily rewards are due.
public sealed partial class Blast
{
    /// <summary>Raised when the player has won a round in the sorting yard.</summary>
    public readonly record struct EarnBlastReward(ItemStack[] rewards) : IServerEvent;

    public sealed class CompleteResponse : Response
    {
        /// <summary>The daily rewards that the player has received. Null or empty if there were none.</summary>
        public List<DailyReward>? dailyRewards;

        /// <summary>The reward for unlocking the daily rewards. Null if this round hasn't unlocked them.</summary>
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
    /// <remarks>
    /// A victory brings a reward and the next level. It also counts for the daily rewards, for example for winning 4 rounds on one day. These are locked until
    /// the player has ended a few rounds, won or lost. The round that unlocks them brings a reward for that, and the daily rewards that are already due.
    /// </remarks>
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
            bool hasWon = level.CompleteLevel(); // Resets a lost level, so that the player can try it again.
            if (hasWon)
                blast.RewardVictory(level, today, response);
            else if (hasUnlocked)
                response.dailyRewards = blast.GrantDailyRewards(today);
            // During a town week, a round that has brought any reward can also bring points.
            CoreEventBehaviour.BlastReward.TryDispatch(
                response.levelReward,
                response.unlockReward,
                response.dailyRewards?.SelectMany(daily => daily.reward).ToArray());
        }
    }

    /// <summary>Resets the daily rewards if a new day has started, and gives rewards that the player has earned but not received.</summary>
    /// <remarks>Sent when the player opens the sorting yard. Rewards can be missing if an update of the game now demands fewer victories.</remarks>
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
