using Corvane.Games;
using Corvane.Gui.Farm;
using Corvane.Modules;
using Corvane.Spending;

namespace Corvane.Gui.Games;

/// <summary>The recipe of a workshop on an expedition, as the player drops it into the channel.</summary>
public sealed class ExpeditionCraftProductionTool(ENodeNeedResourcesBehaviour node) : IProductionTool
{
    ItemStack Item => node.GetRewardsStack();

    public string Icon => Item.GetIcon();

    /// <summary>What one gets may have a name that says less than the task.</summary>
    public LString Name => node.Node.caption;

    /// <summary>What the player has of a thing. Of energy and coins, how much they get.</summary>
    public int? Count => Item.stackType == StackType.Currency ? Item.amount : Inventory.InstanceReadonly.Count(Item);

    public bool CanDrag => true;

    /// <summary>Also when something is missing: then it can be had from here.</summary>
    public bool CanUse => true;

    public bool HideOnDrag => false;
    public bool ShowTooltipOnDrag => false;

    /// <summary>Begins to make one. What is missing is offered to the player instead.</summary>
    public async Task Apply()
    {
        var resources = node.CurrentStep.resources;
        if (Inventory.InstanceReadonly.Enough(resources))
            await node.CompleteNode(null, speedupCash: -1, needFinishTimer: false);
        else
            await UserGlobal.EnsureEnough(resources, LocationType.Expedition);
    }

    public void OnActivate() { }

    public Task FlushRequest() => Task.CompletedTask;

    public void OnDeactivate() { }
}
