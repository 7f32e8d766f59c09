/*
 * Each use on a ripe tree checks barn space, sends its own request and waits for it, and only then
 * shows the rewards and raises the shared Collect event.
 */
using Corvane.Farm;
using Corvane.Spending;

namespace Corvane.Gui.Farm;

/// <summary>Picks the ripe fruit of trees.</summary>
public sealed class CollectTreeItemProductionTool(ProductionToolData toolData) : OperationTool(toolData), IHarvestTool
{
    static readonly Lkey Pick = "Sweep over the trees to pick the fruit";

    public override LString Hint => Pick;
    public override bool ShowTooltipOnDrag => false;

    public override void OnActivate() => SoundConfig.C.startToolEventBasket.PlayOnceInDefault();

    public override bool Suits(ProductionEntityBehaviour entity) => entity.Recipes is { Finished: true };

    /// <summary>
    /// Adds only the products of these two buildings, because unlike CollectItemProductionTool this
    /// tool holds no unsent batch to count.
    /// </summary>
    public bool HasRoomFor(ProductionEntityBehaviour one, ProductionEntityBehaviour other) =>
        Inventory.InstanceReadonly.EnoughStorageLimit([.. one.Recipes!.AllReadyItems, .. other.Recipes!.AllReadyItems]);

    public override async Task<bool> Apply(ProductionEntityBehaviour entity, int slotId)
    {
        // Suits must come first: it proves that Recipes isn't null, and skips the storage check
        // for trees without finished fruit.
        bool canPick = Suits(entity) && await UserGlobal.EnsureEnoughStorageSpace(entity.Recipes!.AllReadyItems, LocationType.Farm);
        if (!canPick)
            return false;
        entity.PlayCollectRecipeSound(slotId);
        var response = await new Recipes.CollectRecipe { building = entity.SceneId, slot = slotId };
        entity.ShowReward(response.rewards);
        // Checked after the request, because the profile changes only then and this harvest may
        // have withered the tree.
        if (entity is TreeEntityBehaviour { Recipes.IsDecayed: true })
            SoundConfig.C.treeDecay.PlayOnceInDefault();
        EventManager.Instance.Dispatch(new CollectItemProductionTool.Collect(entity));
        return true;
    }
}
