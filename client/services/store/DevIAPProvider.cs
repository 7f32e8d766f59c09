using Corvane.Contracts;

namespace Corvane.Services;

/// <summary>A simulated store for developers. Everything costs one cent and is bought without a question.</summary>
public sealed class DevIAPProvider : IIAPProvider
{
    IIAPManager _manager = null!;

    public IEnumerable<IProduct> PendingProducts => [.. Storage.Player().Products.Select(GetProduct)];

    public BillingPlatform Platform => BillingPlatform.Fake;

    public void Initialize(IIAPManager manager, IEnumerable<IPurchasable> products) => _manager = manager;

    public IProduct GetProduct(string id) => new FakeProduct(id);

    public void InitiatePurchase(IProduct product) => Storage.Player().Buy(product, _manager);

    // Ignores confirm: nothing was paid, so a purchase that the server hasn't confirmed needn't stay open.
    public void CompletePurchase(IProduct product, bool confirm) => Storage.Player().Remove(product.ProductId);

    sealed class Storage : LocalStorage.LocalStorageData<DevIAPProvider, SimulatedPurchases>;
}
