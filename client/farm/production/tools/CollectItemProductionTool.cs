using Corvane.Events;
using Corvane.Farm;
using Corvane.Gui.Shell;
using Corvane.Spending;

namespace Corvane.Gui.Farm;

/// <summary>Collects finished products, such as ripe crops. They fly to the barn immediately.</summary>
/// <param name="toolData">The icon and the name for the tool's tile, or null if no panel shows the tool.</param>
public class CollectItemProductionTool(ProductionToolData? toolData) : BatchedProductionTool, IHarvestTool
{
    static readonly Lkey Harvest = "Sweep over everything that's ready";

    /// <summary>An event that is raised when a tool has collected products of a field, pen or tree. The profile may still contain them.</summary>
    public readonly record struct Collect(ProductionEntityBehaviour Entity) : EventManager.IEvent;

    public override string Icon => toolData?.icon.guid ?? "";
    public override LString Name => toolData?.caption ?? LString.Empty;
    public override LString Hint => Harvest;

    /// <summary>Whether the products fly from the building, with a sound. Otherwise the screen must animate them.</summary>
    protected virtual bool DropReward => true;

    public override void OnActivate()
    {
        base.OnActivate();
        SoundConfig.C.startToolEventCollect.PlayOnceInDefault();
    }

    public override bool Suits(ProductionEntityBehaviour entity) => entity.Recipes is { Finished: true };

    /// <summary>Returns whether the barn has space for the products of two buildings and for those that the tool has collected but not sent yet.</summary>
    public bool HasRoomFor(ProductionEntityBehaviour one, ProductionEntityBehaviour other) =>
        Inventory.InstanceReadonly.EnoughStorageLimit([.. batching.GetSlotAwards(), .. one.Recipes!.AllReadyItems, .. other.Recipes!.AllReadyItems]);

    protected override async Task<bool> OnApply(ProductionEntityBehaviour entity, int slotId)
    {
        ItemStack[] awards = [.. Recipes.InstanceReadonly.GetSlotAwards(entity.SceneId, slotId)];
        bool hasSpace = await UserGlobal.EnsureEnoughStorageSpace([.. batching.GetSlotAwards(), .. awards], LocationType.Farm);
        if (!hasSpace)
            return false;
        // The request is sent later. So the points for the product in the town week are shown in advance, as fake sheets.
        if (entity.Recipes?.RecipeFromSlot(slotId) is { } recipe)
            CoreEventPromoBehaviour.TryDropFakeSheets(entity.Recipes, recipe, isReady: true, entity.Object.WorldPosition);
        batching.Append(entity, slotId, recipe: null, awards);
        if (DropReward)
        {
            entity.PlayCollectRecipeSound(slotId);
            DropSystem.Drop(awards, entity.Object.WorldPosition, waitDelay: 0, options: new() { ShowCounterLessOne = false });
        }
        EventManager.Instance.Dispatch(new Collect(entity));
        return true;
    }

    protected override async Task Send(Recipes.BuildingSlotInfo[] slots) => await new Recipes.CollectRecipes { list = slots };
}
