using System.Diagnostics.CodeAnalysis;
using Corvane.Modules;

namespace Corvane;

/// <summary>The rewards of the skins on one lot.</summary>
[SharedSerializable]
public sealed class PlayerSkinReward
{
    /// <summary>An empty instance, for lots whose skins give no rewards. All these lots share it, so never change it.</summary>
    /// <remarks><see cref="SkinReward.AddSkin"/> gives a lot its own instance before it adds the first skin.</remarks>
    public static readonly PlayerSkinReward Empty = new();

    /// <summary>The skins that still give rewards.</summary>
    public ItemCollection<CitySlotSkinData, PlayerSkinRewardData> process { get; internal set; } = new();

    /// <summary>The skins that have given all their rewards, with the time of their last reward. They don't give rewards on this lot again.</summary>
    public ItemCollection<CitySlotSkinData, Timestamp> completed { get; internal set; } = new();

    public bool HasReward => process.Count > 0;

    public bool CanCollectAny => process.Values.Any(reward => reward.nextCollectTime.Passed);

    // The next three properties throw an exception without HasReward.

    /// <summary>The time at which the next reward of any skin is available.</summary>
    public Timestamp NearRewardTime => Nearest.Value.nextCollectTime;

    /// <summary>The skin that gives the next reward.</summary>
    public CitySlotSkinData NearRewardSkin => Nearest.Key;

    /// <summary>The time at which the last skin stops giving rewards.</summary>
    public Timestamp AvailableTime => process.Values.Select(reward => reward.EndTime).MaxBy(end => end.value);

    KeyValuePair<CitySlotSkinData, PlayerSkinRewardData> Nearest => process.MinBy(entry => entry.Value.nextCollectTime.value);

    /// <summary>Returns whether a skin is one of those that give rewards.</summary>
    public static bool CheckSkin([NotNullWhen(true)] CitySlotSkinData? skin) => skin is { hasReward: true };

    /// <summary>Returns whether the skin still gives rewards, even if the next one isn't available yet.</summary>
    public bool CanCollect(CitySlotSkinData skin) => process.ContainsKey(skin);

    /// <summary>Starts the rewards of a skin. Does nothing if the skin already gives rewards on this lot, or has given all.</summary>
    public void AddSkin(CitySlotSkinData skin)
    {
        if (!CheckSkin(skin))
            RequestBase.Fail("Skin dont have reward.");
        if (process.ContainsKey(skin) || completed.ContainsKey(skin))
            return;
        process[skin] = new() { availableAfterTime = Timestamp.Now + skin.rewardInfo.availableDuration };
    }

    /// <summary>Gives the player the next reward of a skin. Fails the request if none is available.</summary>
    public void Collect(CitySlotSkinData? skin)
    {
        if (!CheckSkin(skin))
            RequestBase.Fail("Skin dont have reward.");
        if (!HasReward)
            RequestBase.Fail("Dont have available rewards.");
        if (!process.TryGetValue(skin, out var reward))
            RequestBase.Fail("Can no longer receive a reward.");
        if (!reward.nextCollectTime.Passed)
            RequestBase.Fail("Cannot collect a skin reward yet.");

        Award(skin, reward);
        reward.nextCollectTime = Timestamp.Now + skin.rewardInfo.nextItemDuration;
        reward.rewardIndex++;
        if (HasMore(reward, skin.rewardInfo))
            return;
        completed[skin] = Timestamp.Now;
        process.Remove(skin);
    }

    /// <summary>Gives the player the item of a reward. Must be called before the reward changes, because analytics needs the previous times.</summary>
    static void Award(CitySlotSkinData skin, PlayerSkinRewardData reward)
    {
        var config = skin.rewardInfo;
        string details = Serialization.SerializeToString(Details(reward, config), indent: true, serializeAllField: true);
        var info = new TransactionInfo(TransactionSource.SkinBonus, skin.itemId, (FileId)reward.rewardIndex, LocationType.City, details);
        Inventory.Instance.Award(config.item, checkStorage: false, info);
    }

    /// <summary>Returns whether the skin gives another reward: its next one must be available before the skin's time is up.</summary>
    /// <remarks>An example: a skin that gives rewards for 7 days, one each day, gives up to 8, because the first one is available at once.</remarks>
    static bool HasMore(PlayerSkinRewardData reward, CitySlotSkinData.RewardData config)
    {
        bool hasTimeLeft = reward.nextCollectTime <= reward.EndTime;
        if (!hasTimeLeft)
            return false;
        // If the device's clock was ahead when the skin was applied, its time ends too late. Then the skin gives only the usual number of rewards.
        bool isEndPlausible = reward.EndTime <= Timestamp.Now + config.availableDuration;
        return isEndPlausible || reward.rewardIndex <= config.availableDuration / config.nextItemDuration;
    }

    /// <summary>Describes for analytics how long the player has waited, in hours.</summary>
    static PlayerSkinRewardAnalyticsDetails Details(PlayerSkinRewardData reward, CitySlotSkinData.RewardData config) => new()
    {
        // The profile stores only the ends of both periods.
        TimePassedSinceStart = Hours(Timestamp.Now - reward.EndTime + config.availableDuration),
        TimePassedSincePrevCollection = reward.rewardIndex == 0 ? 0 : Hours(Timestamp.Now - reward.nextCollectTime + config.nextItemDuration),
    };

    static int Hours(Duration duration) => Math.Max(duration.value / GameTime.HOUR, 0);

    [SharedSerializable]
    public sealed class PlayerSkinRewardData
    {
        /// <summary>The time after which the skin produces no more rewards. The name suggests the opposite, so use <see cref="EndTime"/>.</summary>
        [Deadline] public Timestamp availableAfterTime { get; internal set; }

        /// <summary>The time at which the next reward is available. Null before the first reward, which is available at once.</summary>
        public Timestamp nextCollectTime { get; internal set; }

        /// <summary>The number of rewards that the player has collected.</summary>
        public int rewardIndex { get; internal set; }

        internal Timestamp EndTime => availableAfterTime;
    }

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class PlayerSkinRewardAnalyticsDetails
    {
        public int TimePassedSinceStart;
        public int TimePassedSincePrevCollection;
    }
}
