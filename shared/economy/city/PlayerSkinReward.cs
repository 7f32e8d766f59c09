namespace Corvane;

/// <summary>The skins of one city slot that give presents.</summary>
[SharedSerializable]
public sealed class PlayerSkinReward
{
    public ItemCollection<CitySlotSkinData, PlayerSkinRewardData> process { get; internal set; } = new();

    /// <summary>Skins that are through, with the time they ended: none starts again on its slot.</summary>
    public ItemCollection<CitySlotSkinData, Timestamp> completed { get; internal set; } = new();

    [SharedSerializable]
    public sealed class PlayerSkinRewardData
    {
        /// <summary>End of the time in which the skin gives presents.</summary>
        public Timestamp availableAfterTime { get; internal set; }

        /// <summary>Null until the first present is taken.</summary>
        public Timestamp nextCollectTime { get; internal set; }

        /// <summary>Presents taken.</summary>
        public int rewardIndex { get; internal set; }
    }
}
