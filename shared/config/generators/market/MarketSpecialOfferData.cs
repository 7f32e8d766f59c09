namespace Corvane;

/// <summary>A bundle that the market sells for cash.</summary>
public class MarketSpecialOfferData : GameItemComponent
{
    /// <summary>The player level from which it may appear.</summary>
    public int level;

    public int cashCost;

    /// <summary>The price without the discount, shown beside the real one.</summary>
    public int baseCashCost;

    /// <summary>Shown as a number.</summary>
    public int discount;

    public ItemStack[] reward = [];
}
