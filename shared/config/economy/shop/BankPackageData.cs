namespace Corvane;

/// <summary>An amount of a currency that the platform's store sells.</summary>
public abstract class BankPackageData : GameItem
{
    /// <summary>The store's name of the product.</summary>
    public string productId = "";

    public float costInUSD;

    public abstract BankType BankType { get; }

    public abstract IEnumerable<ItemStack> Rewards { get; }

    public abstract TransactionSource TransactionSource { get; }
}
