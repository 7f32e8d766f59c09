namespace Corvane;

/// <summary>The price of going on after a lost game.</summary>
public struct FailRedeemData
{
    /// <summary>In cash.</summary>
    public int cost;

    /// <summary>Given along.</summary>
    public GameItemComponent? booster;

    public readonly IEnumerable<ItemStack> items => [ItemStack.Cash(cost)];
}
