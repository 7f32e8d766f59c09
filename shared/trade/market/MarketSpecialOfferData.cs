namespace Corvane;

/// <summary>A package that the market sells for diamonds.</summary>
public class MarketSpecialOfferData : GameItemComponent, IHasPrerequisites
{
    /// <summary>The columns of this class in the designers' spreadsheets.</summary>
    public new enum Columns
    {
        Level,
        CashCost,
        BaseCashCost,
        Discount,
        Reward,
    }

    /// <summary>The player's level from which the offer can appear.</summary>
    [SheetColumn(Columns.Level)]
    public int level;

    [SheetColumn(Columns.CashCost)]
    public int cashCost;

    /// <summary>The price before the discount, which is shown beside the real one.</summary>
    [SheetColumn(Columns.BaseCashCost)]
    public int baseCashCost;

    /// <summary>The discount that the offer displays. It doesn't affect the price.</summary>
    [SheetColumn(Columns.Discount)]
    public int discount;

    [SheetColumn(Columns.Reward)]
    public ItemStack[] reward = [];

    public Requirement? GetRequirement() => Requirement.Level(level, CompareType.GreaterOrEqual);
}
