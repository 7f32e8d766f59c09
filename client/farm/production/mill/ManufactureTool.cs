using Corvane.Farm;
using Corvane.Modules;
using Corvane.Spending;

namespace Corvane.Gui.Farm;

/// <summary>A crop that a mill takes, as the player pours it in.</summary>
/// <param name="building">The mill.</param>
/// <param name="incomingIndex">Which of its crops.</param>
/// <param name="multiplier">How many loads the player wants to pour in at once.</param>
public sealed class ManufactureTool(ManufactureEntityBehaviour building, int incomingIndex, int multiplier) : IProductionTool
{
    public ManufactureData.IncomingStack Incoming => Settings.incoming[incomingIndex];

    public string Icon => Incoming.item.GetIcon();
    public LString Name => Incoming.item.item!.caption;
    public int? Count => Inventory.InstanceReadonly.Count(Incoming.item);
    public bool CanDrag => true;

    /// <summary>Also when there is none of it: then it can be had from here.</summary>
    public bool CanUse => true;

    public bool HideOnDrag => false;
    public bool ShowTooltipOnDrag => false;

    ManufactureData.Manufacture Settings => building.Mill.Data.manufacture;

    /// <summary>Not more loads than the player has, and no more than there is room for what they make. 0 when not even one fits.</summary>
    public int GetMaxMultiplier()
    {
        int owned = Inventory.InstanceReadonly.Count(Incoming.item) / Incoming.item.amount;
        int loads = owned >= 1 ? Math.Min(owned, multiplier) : multiplier;
        while (loads > 0 && GetPortions(loads) > building.Mill.CountFreeSlots())
            loads--;
        return loads;
    }

    /// <summary>How many portions of feed so many loads would finish.</summary>
    public int GetPortions(int loads) => (building.Mill.fill + loads * Incoming.point) / Settings.capacity;

    /// <summary>Pours it in. What is missing is offered to the player first.</summary>
    /// <returns>What went into the mill; null when nothing did.</returns>
    public async Task<ItemStack[]?> Apply()
    {
        int loads = GetMaxMultiplier();
        if (loads == 0)
            return null;
        ItemStack[] cost = [Incoming.item.WithAmount(Incoming.item.amount * loads)];
        if (!await UserGlobal.EnsureEnough(cost, LocationType.Manufacture))
            return null;
        cost.PlaySpendResources();
        await new Manufacture.PutItemRequest { sceneId = building.SceneId, incoming = Incoming.item, multiplier = loads };
        return cost;
    }

    public void OnActivate() => SoundConfig.C.startToolFeedMill.PlayOnceInUI();

    public Task FlushRequest() => Task.CompletedTask;

    public void OnDeactivate() { }
}
