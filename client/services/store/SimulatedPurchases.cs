namespace Corvane.Services;

/// <summary>Purchases without a store that the server was told to leave open. They are asked about again after the next login.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class SimulatedPurchases
{
    /// <summary>The store's names of what was bought.</summary>
    public List<string> Products = [];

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
