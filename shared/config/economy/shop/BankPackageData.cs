using Corvane.Modules;

namespace Corvane;

/// <summary>An amount of a currency that the platform's store sells.</summary>
public abstract class BankPackageData : GameItem, IPurchasable
{
    /// <summary>The store's name of the product.</summary>
    public string productId = "";

    public float costInUSD;

    public abstract BankType BankType { get; }

    public abstract IEnumerable<ItemStack> Rewards { get; }

    public abstract TransactionSource TransactionSource { get; }

    string IPurchasable.platformPurchaseId => productId;
    bool IPurchasable.isConsumable => true;
    int IPurchasable.limit => 0;
    float IPurchasable.paymentCostUsd => costInUSD;

    public bool Purchase()
    {
        Inventory.Instance.Award(Rewards, checkStorage: false, new TransactionInfo(TransactionSource, itemId));
        return true;
    }
}
