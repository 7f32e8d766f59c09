using Corvane.Games;
using Corvane.Gui.Farm;
using Corvane.Spending;

namespace Corvane.Gui.Games;

/// <summary>The recipe that the player drags into the queue of a workshop on an expedition.</summary>
public sealed class ExpeditionCraftProductionTool(ENodeNeedResourcesBehaviour node) : IProductionTool
{
    ItemStack Item => node.GetRewardsStack();

    public string Icon => Item.GetIcon();

    /// <summary>The name of the recipe, such as "Packed Lunch", not that of its product, such as energy.</summary>
    public LString Name => node.Node.caption;

    /// <summary>The number on the recipe's tile: how much the recipe gives if the product is a currency, otherwise how many of it the player has.</summary>
    public int? Count => Item.stackType == StackType.Currency ? Item.amount : Inventory.InstanceReadonly.Count(Item);

    /// <summary>Always true, because <see cref="Apply"/> tells the player what is missing.</summary>
    public bool CanUse => true;

    /// <summary>Starts to make one product. If resources are missing, a popup lists them instead.</summary>
    public async Task Apply()
    {
        var resources = node.CurrentStep.resources;
        if (Inventory.InstanceReadonly.Enough(resources))
            await node.Pay(entity: null);
        else
            await UserGlobal.EnsureEnough(resources, LocationType.Expedition);
    }
}
