namespace Corvane.Services;

/// <summary>Stores simulated purchases while the server checks them. If the game ends, they wait until a developer selects the same store again.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class SimulatedPurchases
{
    /// <summary>The store's IDs of the products.</summary>
    public List<string> Products = [];

    /// <summary>Buys a product without a payment.</summary>
    public void Buy(IProduct product, IIAPManager manager)
    {
        // The server then leaves the payment open, so its check takes some seconds. The game may restart in the meantime.
        if (IAPManager.SimulateError)
            Add(product.ProductId);
        manager.CompletePurchase(product).Forget();
    }

    public void Add(string id)
    {
        Products.Add(id);
        LocalStorage.Save();
    }

    public void Remove(string id)
    {
        if (Products.Remove(id))
            LocalStorage.Save();
    }
}
