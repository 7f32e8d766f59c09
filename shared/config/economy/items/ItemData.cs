namespace Corvane;

/// <summary>A good that the economy trades in: a crop, a product, a material.</summary>
[ItemStackType(StackType.Item, ResourceType.Item)]
public class ItemData : GameItem, ISeasonPassAwardItem
{
    public enum Category
    {
        Misc = 0,
        Crop = 1,
        Goods = 2,
        Materials = 3,
        RecycleMaterials = 4,
    }

    /// <summary>Price of one unit in cash; the price of a stack is rounded up.</summary>
    public float cashCost;

    /// <summary>The effort of making one, by which orders are sized.</summary>
    public float complexity = 1;

    public Category category;

    /// <summary>Experience that one unit gives, before upgrades.</summary>
    public int expCount;

    /// <summary>What one unit is worth in money, before upgrades.</summary>
    public int moneyCount;

    [KeyGeneration("[type].[name].desc.seasonpass")]
    public Lkey seasonPassDescription = new();

    public Lkey GetSeasonPassDescription() => seasonPassDescription;
}
