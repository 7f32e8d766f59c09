namespace Corvane.Gui.Spending;

/// <summary>A needed item whose whole amount counts as missing, even if the player has some.</summary>
public class DefaultNeedItemResource(ItemStack item) : INeedItemResource
{
    public ItemStack Stack => item;

    public ItemStack MissingStack => item.WithAmount(Missing);

    public virtual int Missing => Bought ? 0 : item.amount;

    public virtual int? Owned => null;

    public bool Bought { get; set; }

    public int GetCashCost() => SharedUtils.GetCashCost(MissingStack);

    public async Task Buy(LocationType? location)
    {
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
