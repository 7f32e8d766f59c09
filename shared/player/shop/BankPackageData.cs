using Corvane.Modules;

namespace Corvane;

/// <summary>A package of diamonds or coins that players can buy for real money.</summary>
public abstract class BankPackageData : GameItem, IPurchasable
{
    /// <summary>The product's id in the platform's store. Spaces in it are removed.</summary>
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
