using Corvane.Modules;

namespace Corvane;

/// <summary>An amount of a currency that the platform's store sells.</summary>
public abstract class BankPackageData : GameItem, IPurchasable
{
    /// <summary>The store's name of the product; blanks in it don't count.</summary>
    public string productId = "";

    public float costInUSD;

    public virtual string platformPurchaseId => productId;
    public virtual bool isConsumable => true;
    public virtual int limit => 0;
    public virtual float paymentCostUsd => costInUSD;

    public abstract BankType BankType { get; }

    public abstract IEnumerable<ItemStack> Rewards { get; }

    public abstract TransactionSource TransactionSource { get; }

    public override void Init()
    {
        base.Init();
        SharedUtils.MakeIAPValid(ref productId);
    }

    public virtual bool Purchase()
    {
        Inventory.Instance.Award(Rewards, checkStorage: false, new TransactionInfo(TransactionSource, itemId));
        return true;
    }
}
