using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.Spending;
using Corvane.World;

namespace Corvane.Gui.Farm;

// Offers to finish the recipe of an animal for diamonds. The player also receives the product at once.
public sealed partial class AnimalsScreen
{
    void ShowSpeedup(AnimalUIItemView animal)
    {
        var speedup = new Speedup(this, animal.SlotId, animal.Recipe!);
        SpeedupTooltip = AnimalSpeedupTooltip.Show(animal, animal.Recipe!, speedup.GetProgress, speedup);
    }

    Timestamp GetFinish(int slot, RecipeData recipe) => Recipes.InstanceReadonly.GetFinishTime(recipe, Host.GetSlot(slot).start);

    /// <summary>Lets the player pay, collects the product, and then offers the same for the next animal.</summary>
    async Task<bool> OnSpeedUp(int slot, RecipeData recipe)
    {
        if (Locked)
            return false;
        using var busy = Entity.Lock();
        var finish = GetFinish(slot, recipe);
        bool canPay = await UserGlobal.EnsureEnoughCash(SharedUtils.GetSpeedupCashCost(finish), withInventory: true, LocationType.Recipe, finish);
        if (!canPay)
            return false;
        // The price may have fallen while the player was deciding. Only products that the player doesn't pay for need space in the barn.
        int cash = SharedUtils.GetSpeedupCashCost(finish);
        bool hasRoom = cash > 0 || await UserGlobal.EnsureEnoughStorageSpace(recipe.rewards, LocationType.Farm);
        if (!hasRoom || Host.RecipeFromSlot(slot) != recipe)
            return false;
        ItemStack.Cash(cash).AsEnumerable().PlaySpendResources();
        var response = await new Recipes.CollectRecipe { building = Entity.SceneId, slot = slot, cash = cash };
        recipe.sounds?.collectRecipeEvent.PlayOnceInUI();
        DropSystem.Drop(response.rewards ?? [], GetView(slot)!.Rect.ScreenAt(.5f, .5f), this, skipWaiting: true);
        AutoScreenSystem.TryShowScreens().Forget();
        TryShowNextSpeedupTooltip(slot);
        return true;
    }

    /// <summary>Offers to finish the recipe of another eating animal, after the player has paid for the one in this slot.</summary>
    void TryShowNextSpeedupTooltip(int slot)
    {
        SpeedupTooltip.DestroyObject();
        if (Animals.FirstOrDefault(animal => animal.SlotId != slot && animal.IsEating) is { } next)
            ShowSpeedup(next);
    }

    sealed class Speedup(AnimalsScreen screen, int slot, RecipeData recipe) : ISpeedable
    {
        public int GetSpeedupCost() => SharedUtils.GetSpeedupCashCost(screen.GetFinish(slot, recipe));

        public Task<bool> DoSpeedup() => screen.OnSpeedUp(slot, recipe);

        /// <summary>Returns when the recipe finishes and how long it takes in total. Null if the slot no longer contains it.</summary>
        public (Timestamp, Duration)? GetProgress() => slot < screen.Host.slotCount && screen.Host.RecipeFromSlot(slot) == recipe
            ? (screen.GetFinish(slot, recipe), Recipes.InstanceReadonly.GetDuration(recipe, screen.Host.GetSlot(slot).start))
            : null;
    }
}
