using Corvane.Contracts;

namespace Corvane.Services;

/// <summary>A store for developers. It shows the products of the platform's store, but takes no money: the server gives each product immediately.</summary>
public sealed class StagingIAPProvider(IStoreService store) : ReleaseIAPProvider(store)
{
    /// <summary>The purchases that the server must still check: simulated ones, and real payments made with <see cref="ReleaseIAPProvider"/>.</summary>
    public override IEnumerable<IProduct> PendingProducts => [.. Storage.Player().Products.Select(GetProduct).OfType<IProduct>(), .. base.PendingProducts];

    public override BillingPlatform Platform => BillingPlatform.Fake;

    public override IProduct? GetProduct(string id) => GetStoreProduct(id) is { } product ? new FakeProduct(product) : null;

    public override void InitiatePurchase(IProduct product) => Storage.Player().Buy(product, Manager); // Reports the product as paid at once.

    public override void CompletePurchase(IProduct product, bool confirm)
    {
        Storage.Player().Remove(product.ProductId); // Ignores products that aren't in the list.
        // Simulated purchases have no payment to confirm. Real payments stay open until ReleaseIAPProvider confirms them.
        base.CompletePurchase(product, confirm: false);
    }

    sealed class Storage : LocalStorage.LocalStorageData<StagingIAPProvider, SimulatedPurchases>;
}
