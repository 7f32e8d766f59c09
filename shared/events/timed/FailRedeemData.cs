namespace Corvane;

/// <summary>The price for continuing a lost game of an event.</summary>
public struct FailRedeemData
{
    /// <summary>The price in diamonds.</summary>
    public int cost;

    /// <summary>A booster that starts when the player continues a river race, or null.</summary>
    public GameItemComponent? booster;

    public readonly IEnumerable<ItemStack> items => [ItemStack.Cash(cost)];
}
