using Corvane.Events;
using Corvane.Farm;
using Corvane.Spending;

namespace Corvane.Gui.Farm;

/// <summary>Starts a recipe, such as sowing a crop or baking bread. A derived class feeds animals.</summary>
public class PushItemProductionTool(RecipeData recipe) : BatchedProductionTool
{
    /// <summary>The hint for fields. Factories never show a hint, and feed has its own.</summary>
    static readonly Lkey Sow = "Sweep over the fields to sow";

    public RecipeData Recipe => recipe;
    public override RecipeData? Data => recipe;
    public override string Icon => recipe.rewards[0].GetIcon();
    public override LString Name => recipe.rewards[0].item!.caption;
    public override LString Hint => Sow;
    public override bool CanUse => recipe.CanUse;
    public override bool ShowTooltipOnDrag => true;
    public override int RequiredLevel => recipe.CanUse ? 0 : recipe.level;

    protected virtual SoundData? ApplySound => SoundConfig.C.sow;

    public override void OnActivate()
    {
        base.OnActivate();
        recipe.sounds?.startToolEvent.PlayOnceInUI();
    }

    public override void OnDeactivate()
    {
        base.OnDeactivate();
        recipe.sounds?.stopToolEvent.PlayOnceInUI();
    }

    public override bool Suits(ProductionEntityBehaviour entity) => entity.Recipes is { CanStart: true } host && host.id == recipe.owner!.itemId;

    protected override async Task<bool> OnApply(ProductionEntityBehaviour entity, int slotId)
    {
        if (!recipe.CanUse)
        {
            await MessageBoxPopup.ShowMessage(ProductionItemTooltip.LevelIsRequired[recipe.level]);
            return false;
        }
        bool hasIngredients = await EnsureIngredients();
        if (!hasIngredients)
            return false;
        // During the town week, the player earns points for the recipe. They appear at once, although the request is sent later.
        CoreEventPromoBehaviour.TryDropFakeSheets(entity.Recipes!, recipe, isReady: false, entity.Object.WorldPosition);
        batching.Append(entity, slotId, recipe, recipe.cost.Multiply(-1));
        recipe.cost.PlaySpendResources();
        (recipe.sounds?.applyToolEvent ?? ApplySound).PlayOnceInUI();
        return true;
    }

    protected override async Task Send(Recipes.BuildingSlotInfo[] slots) => await new Recipes.AddRecipes { recipe = recipe, list = slots };

    /// <summary>Returns whether the player has the ingredients for one more slot. Lets the player buy missing ones.</summary>
    async Task<bool> EnsureIngredients()
    {
        // The recipes in the batch aren't paid for yet, so they need ingredients, too.
        ItemStack[] missing = [.. SharedUtils.GetMissingItems(recipe.cost.Multiply(batching.Length + 1))];
        // The player is asked only about the missing items. They stay the same even if the batch is paid for before the player answers.
        return missing.Length == 0 || await UserGlobal.ConfirmSpend(missing, withInventory: false, LocationType.Recipe);
    }
}
