using System.Diagnostics.CodeAnalysis;

namespace Corvane;

/// <summary>The rewards of the skins on one lot. Each skin gives its reward repeatedly, until its time is up.</summary>
/// <remarks><see cref="PlayerSkinRewardData"/> decides when the next reward is available, and which one is the last.</remarks>
[SharedSerializable]
public sealed partial class PlayerSkinReward
{
    /// <summary>An empty instance, for lots whose skins give no rewards. All these lots share it, so never change it.</summary>
    /// <remarks>A lot gets its own instance with its first skin that gives rewards.</remarks>
    public static readonly PlayerSkinReward Empty = new();

    /// <summary>The skins that still give rewards.</summary>
    public ItemCollection<CitySlotSkinData, PlayerSkinRewardData> process { get; internal set; } = new();

    /// <summary>The skins that have given all their rewards, with the time of their last reward. They don't give rewards on this lot again.</summary>
    public ItemCollection<CitySlotSkinData, Timestamp> completed { get; internal set; } = new();

    public bool HasReward => process.Count > 0;

    public bool CanCollectAny => process.Values.Any(reward => reward.nextCollectTime.Passed);

    /// <summary>The time at which the next reward of any skin is available. Throws an exception without <see cref="HasReward"/>.</summary>
    public Timestamp NearRewardTime => Nearest.Value.nextCollectTime;

    /// <summary>The skin that gives the next reward. Throws an exception without <see cref="HasReward"/>.</summary>
    public CitySlotSkinData NearRewardSkin => Nearest.Key;

    /// <summary>The time at which the last skin stops giving rewards. Throws an exception without <see cref="HasReward"/>.</summary>
    public Timestamp AvailableTime => process.Values.Select(reward => reward.availableAfterTime).MaxBy(end => end.value);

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
        reward.Award(skin);
        if (reward.HasNext(skin.rewardInfo))
            return;
        completed[skin] = Timestamp.Now;
        process.Remove(skin);
    }
}
