namespace Corvane.Gui.Spending;

/// <summary>A needed item whose whole amount is missing, because the caller has already subtracted what the player has.</summary>
public class DefaultNeedItemResource(ItemStack item) : INeedItemResource
{
    public ItemStack Stack => item;

    /// <summary>The missing amount. Callers must first check that <see cref="Missing"/> is positive, also before they use the price.</summary>
    public ItemStack MissingStack => item.WithAmount(Missing);

    public virtual int Missing => Bought ? 0 : item.amount;

    /// <summary>Null, because only the missing amount is known.</summary>
    public virtual int? Owned => null;

    public bool Bought { get; set; }

    public int GetCashCost() => SharedUtils.GetCashCost(MissingStack);

    public async Task Buy(LocationType? location)
    {
        // Create the request first: when Bought is true, nothing is missing. Send it last, because it changes the inventory, and screens update then.
        var request = MissingStack.BuyRequest(location);
        Bought = true;
        try
        {
            await request;
        }
        catch
        {
            Bought = false;
            throw;
        }
    }
}

/// <summary>A needed item. Only the amount that the player doesn't have yet counts as missing.</summary>
public sealed class NeedItemWithInventoryResource(ItemStack item) : DefaultNeedItemResource(item)
{
    /// <summary>The missing amount. Zero or negative if the player has enough.</summary>
    public override int Missing => Bought ? 0 : Stack.amount - Inventory.InstanceReadonly.Count(Stack);

    public override int? Owned => Bought ? Stack.amount : Inventory.InstanceReadonly.Count(Stack);
}
