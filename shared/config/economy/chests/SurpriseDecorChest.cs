namespace Corvane;

/// <summary>The bureau's chest: some stacks, and a decoration for the city.</summary>
public class SurpriseDecorChest : DropTable
{
    public class SurpriseDecorDropTableItem : WeightedItem<CitySurpriseDecorSlotData.Rarity>;

    public Icon closedView = new();
    public Icon openedView = new();
    public SurpriseDecorDropTableItem[] rarityWeights = [];

    /// <summary>Percent for each decoration of the rarity that the player has already built.</summary>
    public int duplicateChancePerDecor;

    /// <summary>Percent.</summary>
    public int maxDuplicateChance;

    public ItemStack[] fixedRewards = [];
    public ItemStack cost;

    public override IEnumerable<ItemStack> PossibleReward => [];
    public override IEnumerable<ItemStack> Drop() => throw new NotImplementedException();
}
