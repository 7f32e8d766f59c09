using Corvane.Modules;

namespace Corvane.Gui;

/// <summary>Starts a recipe: sows a crop, or feeds the animals of a pen.</summary>
public sealed class PushItemProductionTool(RecipeData recipe) : IFarmProductionTool
{
    static readonly Lkey Sow = "Swipe over the fields to sow";
    static readonly Lkey Feed = "Click to feed the animals";
    static readonly Lkey NotEnough = "There is not enough of it";

    static Inventory Wallet => Inventory.InstanceReadonly;

    bool IsCrop => recipe.ItemSource == ItemSource.Field;

    /// <summary>What the player takes in the hand: the crop itself, but for animals their feed.</summary>
    ItemStack Shown => IsCrop ? recipe.rewards[0] : recipe.cost[0];

    public RecipeData Recipe => recipe;
    public string Icon => Shown.GetIcon();
    public LString Name => Shown.item!.caption;
    public LString Hint => IsCrop ? Sow : Feed;
    public int? Count => Wallet.Count(Shown);
    public Duration Duration => Recipes.InstanceReadonly.GetDuration(recipe, Timestamp.Null);
    public int Experience => recipe.rewards.Sum(stack => stack.item?.expCount ?? 0);
    public int RequiredLevel => recipe.CanUse ? 0 : recipe.level;

    public bool Suits(ProductionEntityBehaviour entity) => entity.Host is { CanStart: true } host && host.id == recipe.owner!.itemId;

    public LString? Obstacle(ProductionEntityBehaviour entity) => Wallet.Enough(recipe.cost, checkForDuplicates: true) ? null : NotEnough;

    public void Apply(ProductionEntityBehaviour entity)
    {
        var host = entity.Host!;
        // All animals that there is feed for eat at once.
        do
            new Recipes.AddRecipes { recipe = recipe, list = [new(entity.SceneId, host.FindFreeSlot())] }.Run();
        while (!IsCrop && host.CanStart && Obstacle(entity) == null);
        (IsCrop ? SoundConfig.C.sow : SoundConfig.C.feedAnimals).PlayOnceInUI();
    }
}
