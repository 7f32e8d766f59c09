namespace Corvane;

/// <summary>An item that players produce, trade and store in the barn, such as a crop, a product or a material.</summary>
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

    /// <summary>The columns of this class in the designers' spreadsheets.</summary>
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

    /// <summary>The price of one unit in diamonds. The price of a whole stack is rounded up.</summary>
    [SheetColumn(Columns.CashCost)]
    public float cashCost;

    /// <summary>The effort of producing one unit. The size of generated orders depends on it.</summary>
    [SheetColumn(Columns.Complexity)]
    public float complexity = 1;

    [SheetColumn(Columns.Category)]
    public Category category;

    /// <summary>The experience for producing the item. Orders and ships use it to calculate the experience for each delivered unit.</summary>
    [SheetColumn(Columns.ExpCount)]
    public int expCount;

    /// <summary>The value of one unit in coins, without the bonus of factory upgrades.</summary>
    [SheetColumn(Columns.MoneyCount)]
    public int moneyCount;

    [KeyGeneration("[type].[name].desc.seasonpass")]
    public Lkey seasonPassDescription = new();

    [SheetColumn(Columns.RecipesType, canWrite: false)]
    public string? RecipesTypeColumn => Building?.RecipesTypeColumn;

    [SheetColumn(Columns.BuildingAsset, canWrite: false)]
    public string? BuildingAssetColumn => Building?.assetName;

    /// <summary>The lowest player level at which the item's building can produce anything, or null if the item has no recipe.</summary>
    [SheetColumn(Columns.BuildingLevel, canWrite: false)]
    public int? BuildingLevel => Building?.Level;

    /// <summary>The player level from which the item counts as available, or 0 if none is known. Some sources can give the item earlier.</summary>
    [SheetColumn(Columns.Level, canWrite: false)]
    public int Level => ItemsMap.Instance.GetLevel(itemId);

    /// <summary>The lowest priority: items are validated after all other records.</summary>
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
