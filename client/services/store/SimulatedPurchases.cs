namespace Corvane.Services;

/// <summary>Stores simulated purchases whose check takes longer, so that a restart of the game doesn't lose them.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class SimulatedPurchases
{
    /// <summary>The store's IDs of the products.</summary>
    public List<string> Products = [];

    /// <summary>Buys a product without a payment.</summary>
    public void Buy(IProduct product, IIAPManager manager)
    {
        // With a simulated error, the server's check takes some seconds, and the game may restart in the meantime.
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
