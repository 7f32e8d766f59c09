using Corvane.Modules;

namespace Corvane.Gui.Spending;

/// <summary>A needed item whose whole amount is missing, whatever the player has.</summary>
public class DefaultNeedItemResource(ItemStack item) : INeedItemResource
{
    public ItemStack Stack => item;

    public ItemStack MissingStack => item.WithAmount(Missing);

    public virtual int Missing => Bought ? 0 : item.amount;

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

/// <summary>A needed item of which the player may already have some.</summary>
public sealed class NeedItemWithInventoryResource(ItemStack item) : DefaultNeedItemResource(item)
{
    /// <summary>The missing amount. Zero or negative if the player has enough.</summary>
    public override int Missing => Bought ? 0 : Stack.amount - Inventory.InstanceReadonly.Count(Stack);
}
