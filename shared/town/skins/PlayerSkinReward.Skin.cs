using Corvane.Modules;

namespace Corvane;

public sealed partial class PlayerSkinReward
{
    /// <summary>The rewards of one skin. The player can collect the first one at once, and each further one after a waiting time.</summary>
    [SharedSerializable]
    public sealed class PlayerSkinRewardData
    {
        /// <summary>The time after which no more rewards become available. The name suggests the opposite.</summary>
        [Deadline] public Timestamp availableAfterTime { get; internal set; }

        /// <summary>The time at which the next reward is available. Null before the first one.</summary>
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

        /// <summary>Returns whether the skin gives another reward: it must be available before the skin's time is up.</summary>
        /// <remarks>An example: a skin that gives rewards for 7 days, one each day, gives at most 8, because the first one is available at once.</remarks>
        internal bool HasNext(CitySlotSkinData.RewardData config)
        {
            if (nextCollectTime > availableAfterTime)
                return false;
            // If the device's clock was ahead when the skin was applied, the end is too late. While it is further away than the usual duration, the number
            // of rewards is limited instead.
            bool isEndTooLate = availableAfterTime > Timestamp.Now + config.availableDuration;
            return !isEndTooLate || HasFewerRewardsThanUsual(config);
        }

        /// <summary>Returns whether the player has collected fewer rewards than the skin usually gives.</summary>
        /// <remarks>It gives one reward at once, and one after each waiting time that fits into the duration: 8 in 7 days with one each day.</remarks>
        bool HasFewerRewardsThanUsual(CitySlotSkinData.RewardData config) => rewardIndex <= config.availableDuration / config.nextItemDuration;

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
