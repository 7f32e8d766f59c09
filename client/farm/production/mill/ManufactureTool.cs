using Corvane.Farm;
using Corvane.Spending;

namespace Corvane.Gui.Farm;

/// <summary>A crop that the player can add to a feed mill.</summary>
/// <param name="incomingIndex">The index of the crop among those that the mill accepts.</param>
/// <param name="multiplier">How many times the player wants to add the crop at once.</param>
public sealed class ManufactureTool(ManufactureEntityBehaviour building, int incomingIndex, int multiplier) : IProductionTool
{
    public ManufactureData.IncomingStack Incoming => Settings.incoming[incomingIndex];

    public string Icon => Incoming.item.GetIcon();
    public LString Name => Incoming.item.item!.caption;
    public int? Count => Inventory.InstanceReadonly.Count(Incoming.item);

    /// <summary>Always true. If the player has none of the crop, using the tool offers to buy some.</summary>
    public bool CanUse => true;

    ManufactureData.Manufacture Settings => building.Mill.Data.manufacture;

    /// <summary>Returns how many times the crop can be added at once. Limited by the chosen multiplier, the player's crops and the mill's free slots.</summary>
    /// <remarks>If the player has too few crops to add them even once, their number is no limit, because missing ones can be bought.</remarks>
    public int GetMaxMultiplier()
    {
        int owned = Inventory.InstanceReadonly.Count(Incoming.item) / Incoming.item.amount;
        int loads = owned >= 1 ? Math.Min(owned, multiplier) : multiplier;
        while (loads > 0 && GetPortions(loads) > building.Mill.CountFreeSlots())
            loads--;
        return loads;
    }

    /// <summary>Returns how many sacks of feed would be finished if the player added the crop this many times.</summary>
    public int GetPortions(int loads) => (building.Mill.fill + loads * Incoming.point) / Settings.capacity;

    /// <summary>Adds the crop to the mill. If the player doesn't have enough of it, offers to buy the rest first.</summary>
    public async Task<ItemStack[]?> Apply()
    {
        int loads = GetMaxMultiplier();
        if (loads == 0)
            return null;
        ItemStack[] cost = [Incoming.item.WithAmount(Incoming.item.amount * loads)];
        bool canPay = await UserGlobal.EnsureEnough(cost, LocationType.Manufacture);
        if (!canPay)
            return null;
        cost.PlaySpendResources();
        await new Manufacture.PutItemRequest { sceneId = building.SceneId, incoming = Incoming.item, multiplier = loads };
        return cost;
    }

    public void OnActivate() => SoundConfig.C.startToolFeedMill.PlayOnceInUI();
}
