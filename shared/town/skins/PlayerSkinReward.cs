using System.Diagnostics.CodeAnalysis;
using Corvane.Modules;

namespace Corvane;

/// <summary>The skins of one city slot that give presents.</summary>
[SharedSerializable]
public sealed class PlayerSkinReward
{
    /// <summary>What a slot without such skins reads as.</summary>
    public static readonly PlayerSkinReward Empty = new();

    public ItemCollection<CitySlotSkinData, PlayerSkinRewardData> process { get; internal set; } = new();

    /// <summary>Skins that are through, with the time they ended: none starts again on its slot.</summary>
    public ItemCollection<CitySlotSkinData, Timestamp> completed { get; internal set; } = new();

    public bool HasReward => process.Count > 0;

    public bool CanCollectAny => process.Values.Any(reward => reward.nextCollectTime.Passed);

    // The following three want a skin that gives presents.

    public Timestamp NearRewardTime => Nearest.Value.nextCollectTime;

    public CitySlotSkinData NearRewardSkin => Nearest.Key;

    public Timestamp AvailableTime => process.Values.MaxBy(reward => reward.availableAfterTime.value)!.availableAfterTime;

    KeyValuePair<CitySlotSkinData, PlayerSkinRewardData> Nearest => process.MinBy(entry => entry.Value.nextCollectTime.value);

    public static bool CheckSkin([NotNullWhen(true)] CitySlotSkinData? skin) => skin is { hasReward: true };

    public bool CanCollect(CitySlotSkinData skin) => process.ContainsKey(skin);

    public void AddSkin(CitySlotSkinData skin)
    {
        if (!CheckSkin(skin))
            RequestBase.Fail("Skin dont have reward.");
        if (process.ContainsKey(skin) || completed.ContainsKey(skin))
            return;
        process[skin] = new() { availableAfterTime = Timestamp.Now + skin.rewardInfo.availableDuration };
    }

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

        var config = skin.rewardInfo;
        var info = new TransactionInfo(TransactionSource.SkinBonus, skin.itemId, (FileId)reward.rewardIndex, LocationType.City,
            Serialization.SerializeToString(Details(reward, config), indent: true, serializeAllField: true));
        Inventory.Instance.Award(config.item, checkStorage: false, info);

        reward.nextCollectTime = Timestamp.Now + config.nextItemDuration;
        reward.rewardIndex++;
        // A skin that got its place while the clock was ahead would give presents until then, so their number ends it.
        bool isInTime = reward.availableAfterTime <= Timestamp.Now + config.availableDuration;
        if (reward.nextCollectTime <= reward.availableAfterTime && (isInTime || reward.rewardIndex <= config.availableDuration / config.nextItemDuration))
            return;
        completed[skin] = Timestamp.Now;
        process.Remove(skin);
    }

    static PlayerSkinRewardAnalyticsDetails Details(PlayerSkinRewardData reward, CitySlotSkinData.RewardData config) => new()
    {
        TimePassedSinceStart = Hours(Timestamp.Now - reward.availableAfterTime + config.availableDuration),
        TimePassedSincePrevCollection = reward.rewardIndex == 0 ? 0 : Hours(Timestamp.Now - reward.nextCollectTime + config.nextItemDuration),
    };

    static int Hours(Duration duration) => Math.Max(duration.value / GameTime.HOUR, 0);

    [SharedSerializable]
    public sealed class PlayerSkinRewardData
    {
        /// <summary>End of the time in which the skin gives presents.</summary>
        [Deadline] public Timestamp availableAfterTime { get; internal set; }

        /// <summary>Null until the first present is taken.</summary>
        public Timestamp nextCollectTime { get; internal set; }

        /// <summary>Presents taken.</summary>
        public int rewardIndex { get; internal set; }
    }

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class PlayerSkinRewardAnalyticsDetails
    {
        public int TimePassedSinceStart;
        public int TimePassedSincePrevCollection;
    }
}
