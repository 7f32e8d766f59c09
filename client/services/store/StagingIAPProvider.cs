using Corvane.Contracts;

namespace Corvane.Services;

/// <summary>A store for developers. It shows the products of the platform's store, but takes no money: the server gives each product immediately.</summary>
public sealed class StagingIAPProvider(IStoreService store) : ReleaseIAPProvider(store)
{
    /// <summary>The purchases that the server still has to check: the simulated ones, and payments in the platform's store.</summary>
    public override IEnumerable<IProduct> PendingProducts => [.. Storage.Player().Products.Select(GetProduct).OfType<IProduct>(), .. base.PendingProducts];

    public override BillingPlatform Platform => BillingPlatform.Fake;

    public override IProduct? GetProduct(string id) => GetStoreProduct(id) is { } product ? new FakeProduct(product) : null;

    public override void InitiatePurchase(IProduct product) => Storage.Player().Buy(product, Manager);

    public override void CompletePurchase(IProduct product, bool confirm)
    {
        Storage.Player().Remove(product.ProductId);
        base.CompletePurchase(product, confirm: false);
    }

    sealed class Storage : LocalStorage.LocalStorageData<StagingIAPProvider, SimulatedPurchases>;
}
