namespace Corvane.Services;

/// <summary>Stores simulated purchases whose products the player hasn't received yet, so that they can be completed after the next login.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class SimulatedPurchases
{
    /// <summary>The store's IDs of the products that the player hasn't received yet.</summary>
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
