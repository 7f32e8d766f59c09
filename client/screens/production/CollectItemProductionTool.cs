/*
 * Collects from finished hosts of any kind, one request per finished slot. Suits must hold before
 * Obstacle or Apply is called, because both look up the recipe in the finished slot.
 */
using Corvane.Modules;

namespace Corvane.Gui;

/// <summary>Collects what is ready: crops, fruit, milk. It flies to the barn.</summary>
/// <param name="icon">The picture of the tool.</param>
/// <param name="name">What it is called.</param>
public sealed class CollectItemProductionTool(string icon, LString name) : IFarmProductionTool
{
    static readonly Lkey Harvest = "Swipe over all that is ready";
    static readonly Lkey BarnIsFull = "The barn is full";

    public string Icon => icon;
    public LString Name => name;
    public LString Hint => Harvest;
    public int? Count => null;

    public bool Suits(ProductionEntityBehaviour entity) => entity.Host is { Finished: true };

    public LString? Obstacle(ProductionEntityBehaviour entity) =>
        Inventory.InstanceReadonly.EnoughStorageLimit(Rewards(entity.Host!)) ? null : BarnIsFull;

    public void Apply(ProductionEntityBehaviour entity)
    {
        var host = entity.Host!;
        // The first round needs no check, as the caller has asked Obstacle. A pen goes on until
        // nothing is ready or the barn lacks room; other hosts give one slot per use. Responses
        // aren't awaited between rounds, so the loop relies on Finished already reflecting the
        // request just sent.
        do
            Collect(entity, host).Forget();
        while (host is RecipeHostAnimals && host.Finished && Obstacle(entity) == null);
        SoundConfig.C.harvest.PlayOnceInUI();
    }

    static async Task Collect(ProductionEntityBehaviour entity, RecipeHost host)
    {
        var response = await new Recipes.CollectRecipes { list = [new(entity.SceneId, host.FindFinishedSlot())] };
        DropSystem.Drop(response.rewards ?? [], entity.Object.WorldPosition);
    }

    static IEnumerable<ItemStack> Rewards(RecipeHost host) => host.RecipeFromSlot(host.FindFinishedSlot())!.rewards;
}
