namespace Corvane;

/// <summary>A bundle that the market sells for cash.</summary>
public class MarketSpecialOfferData : GameItemComponent, IHasPrerequisites
{
    /// <summary>Columns of the designers' sheets.</summary>
    public new enum Columns
    {
        Level,
        CashCost,
        BaseCashCost,
        Discount,
        Reward,
    }

    /// <summary>The player level from which it may appear.</summary>
    [SheetColumn(Columns.Level)]
    public int level;

    [SheetColumn(Columns.CashCost)]
    public int cashCost;

    /// <summary>The price without the discount, shown beside the real one.</summary>
    [SheetColumn(Columns.BaseCashCost)]
    public int baseCashCost;

    /// <summary>Shown as a number.</summary>
    [SheetColumn(Columns.Discount)]
    public int discount;

    [SheetColumn(Columns.Reward)]
    public ItemStack[] reward = [];

    public Requirement? GetRequirement() => Requirement.Level(level, CompareType.GreaterOrEqual);
}
