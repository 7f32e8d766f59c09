namespace Corvane;

/// <summary>An island that hydroplanes fly to.</summary>
public class HydroplaneIslandData : GameItem
{
    public class HydroplaneAward
    {
        public int expForEachItem;
        public ItemStack award;

        /// <summary>The chance in percent that a flight may bring it. One award needs 100.</summary>
        public int weight;
    }

    [NamedAfterRecord]
    public AssetReferenceSprite image = new();
    public HydroplaneAward[] award = [];
    public int requiredLevel;

    /// <summary>From buying the island until planes can land.</summary>
    public Duration unlockTime;

    public ItemStack[] islandCost = [];
    public ItemStack[] flyCost = [];
    public Duration deliveryTime;

    /// <summary>Open from the start.</summary>
    public bool allowOnStart;
}
