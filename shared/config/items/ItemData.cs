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

    /// <summary>Columns of the designers' sheets.</summary>
    public new enum Columns
    {
        RecipesType,
        BuildingAsset,
        BuildingLevel,
        Level,
        Category,
        CashCost,
        Complexity,
        ExpCount,
        MoneyCount,
    }

    /// <summary>Price of one unit in cash; the price of a stack is rounded up.</summary>
    [SheetColumn(Columns.CashCost)]
    public float cashCost;

    /// <summary>The effort of making one, by which orders are sized.</summary>
    [SheetColumn(Columns.Complexity)]
    public float complexity = 1;

    [SheetColumn(Columns.Category)]
    public Category category;

    /// <summary>Experience that one unit gives, before upgrades.</summary>
    [SheetColumn(Columns.ExpCount)]
    public int expCount;

    /// <summary>What one unit is worth in money, before upgrades.</summary>
    [SheetColumn(Columns.MoneyCount)]
    public int moneyCount;

    [KeyGeneration("[type].[name].desc.seasonpass")]
    public Lkey seasonPassDescription = new();

    [SheetColumn(Columns.RecipesType, canWrite: false)]
    public string? RecipesTypeColumn => Building?.RecipesTypeColumn;

    [SheetColumn(Columns.BuildingAsset, canWrite: false)]
    public string? BuildingAssetColumn => Building?.assetName;

    /// <summary>None when no building makes the item.</summary>
    [SheetColumn(Columns.BuildingLevel, canWrite: false)]
    public int? BuildingLevel => Building?.Level;

    /// <summary>The player level from which the item can be had.</summary>
    [SheetColumn(Columns.Level, canWrite: false)]
    public int Level => ItemsMap.Instance.GetLevel(itemId);

    /// <summary>Checked last, when all others have said what they need and give.</summary>
    public override int ValidationPriority => int.MinValue;

    ProductionBuildingData? Building => ItemsMap.Instance.GetProductionBuilding(itemId, out _);

    public Lkey GetSeasonPassDescription() => seasonPassDescription;

    public override void PreValidate(Validation.Context context) => context.AddIcon(this);

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (caption.EmptyKey)
            result.NoLocKey(nameof(caption));
        if (!(cashCost > 0))
            result.Invalid(nameof(cashCost));
        if (moneyCount < 1)
            result.Invalid(nameof(moneyCount));
        Validation.ValidateIcon(this, context, result, iconCanBeRepeated: false);
        Validation.ValidateUsage(this, context, result);
    }
}
