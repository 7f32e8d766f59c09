namespace Corvane.Services;

/// <summary>Buys products without a payment, for developers. If the server's check takes longer, stores them, so that a restart doesn't lose them.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class SimulatedPurchases
{
    /// <summary>The store's IDs of products that the server must still check. The provider lists them as pending.</summary>
    public List<string> Products = []; // Add and Remove also save the changes.

    /// <summary>Buys a product by reporting it as paid. When the server has checked it, the provider calls <see cref="Remove"/>.</summary>
    public void Buy(IProduct product, IIAPManager manager)
    {
        // Usually, the server answers at once. With a simulated error, the check takes some seconds, and the game may restart in the meantime.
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
