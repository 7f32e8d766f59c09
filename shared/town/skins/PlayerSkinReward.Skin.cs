using Corvane.Modules;

namespace Corvane;

public sealed partial class PlayerSkinReward
{
    /// <summary>The player's progress with one skin that gives rewards for a limited time, such as one a day for a week.</summary>
    /// <remarks>The first reward is available as soon as the skin is applied, each further one after a waiting time.</remarks>
    [SharedSerializable]
    public sealed class PlayerSkinRewardData
    {
        /// <summary>The time after which no more rewards become available. The name suggests the opposite.</summary>
        [Deadline] public Timestamp availableAfterTime { get; internal set; }

        /// <summary>The time from which the player can collect the next reward. Null before the first one.</summary>
        public Timestamp nextCollectTime { get; internal set; }

        /// <summary>The number of rewards that the player has collected.</summary>
        public int rewardIndex { get; internal set; }

        /// <summary>Gives the player a reward, and starts the waiting time for the next one.</summary>
        internal void Award(CitySlotSkinData skin)
        {
            var config = skin.rewardInfo;
            string details = Serialization.SerializeToString(GetWaitingTimes(config), indent: true, serializeAllField: true);
            // Analytics gets the index of the reward in the field for a FileId.
            var info = new TransactionInfo(TransactionSource.SkinBonus, skin.itemId, (FileId)rewardIndex, LocationType.City, details);
            Inventory.Instance.Award(config.item, checkStorage: false, info);
            nextCollectTime = Timestamp.Now + config.nextItemDuration;
            rewardIndex++;
        }

        /// <summary>Returns whether the skin gives another reward after the one that the player has just collected.</summary>
        internal bool HasNext(CitySlotSkinData.RewardData config)
        {
            bool isTimeUp = nextCollectTime > availableAfterTime;
            return !isTimeUp && !MustEndEarly(config);
        }

        /// <summary>Returns whether the rewards must end early, because the device's clock was ahead when the skin was applied.</summary>
        /// <remarks>
        /// The end of the rewards is then too late, but the player gets only as many as usual. A skin with one reward a day for 7 days gives 8, because the
        /// first one is available at once.
        /// </remarks>
        bool MustEndEarly(CitySlotSkinData.RewardData config)
        {
            bool isEndTooLate = availableAfterTime > Timestamp.Now + config.availableDuration;
            bool hasRewardsLeft = rewardIndex <= config.availableDuration / config.nextItemDuration;
            return isEndTooLate && !hasRewardsLeft;
        }

        /// <summary>Returns for analytics how long ago the skin was applied and the previous reward was collected.</summary>
        PlayerSkinRewardAnalyticsDetails GetWaitingTimes(CitySlotSkinData.RewardData config) => new()
        {
            // The profile stores only the ends of both periods.
            TimePassedSinceStart = HoursSince(availableAfterTime - config.availableDuration),
            TimePassedSincePrevCollection = rewardIndex == 0 ? 0 : HoursSince(nextCollectTime - config.nextItemDuration),
        };

        static int HoursSince(Timestamp time) => Math.Max(time.TimePassed.value / GameTime.HOUR, 0);
    }

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class PlayerSkinRewardAnalyticsDetails
    {
        public int TimePassedSinceStart;
        public int TimePassedSincePrevCollection;
    }
}
