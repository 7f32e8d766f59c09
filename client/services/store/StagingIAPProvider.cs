using Corvane.Contracts;

namespace Corvane.Services;

/// <summary>Shows what the platform's store sells, but asks nobody for money: the server gives it at once.</summary>
public sealed class StagingIAPProvider(IStoreService store) : ReleaseIAPProvider(store)
{
    /// <summary>What the store no longer knows can't be given any more.</summary>
    public override IEnumerable<IProduct> PendingProducts => [.. Storage.Player().Products.Select(GetProduct).OfType<IProduct>(), .. base.PendingProducts];

    public override BillingPlatform Platform => BillingPlatform.Fake;

    public override IProduct? GetProduct(string id) => GetStoreProduct(id) is { } product ? new FakeProduct(product) : null;

    public override void InitiatePurchase(IProduct product)
    {
        if (IAPManager.SimulateError)
            Storage.Player().Add(product.ProductId);
        Manager.CompletePurchase(product).Forget();
    }

    public override void CompletePurchase(IProduct product, bool confirm)
    {
        Storage.Player().Remove(product.ProductId);
        base.CompletePurchase(product, confirm: false);
    }

    sealed class Storage : LocalStorage.LocalStorageData<StagingIAPProvider, SimulatedPurchases>;
}
