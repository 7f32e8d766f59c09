using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.Shell;
using Corvane.Spending;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>The offer to finish the recipe of an animal for diamonds. The player also receives the product at once.</summary>
sealed class AnimalSpeedup(AnimalsScreen screen, int slot, RecipeData recipe) : ISpeedable
{
    RecipeHostAnimals Host => screen.Host;

    Timestamp Finish => Recipes.InstanceReadonly.GetFinishTime(recipe, Host.GetSlot(slot).start);

    public int GetSpeedupCost() => SharedUtils.GetSpeedupCashCost(Finish);

    /// <summary>Returns when the recipe finishes and how long it takes in total. Null if the slot no longer contains it.</summary>
    public (Timestamp, Duration)? GetProgress() => slot < Host.slotCount && Host.RecipeFromSlot(slot) == recipe
        ? (Finish, Recipes.InstanceReadonly.GetDuration(recipe, Host.GetSlot(slot).start))
        : null;

    /// <summary>Lets the player pay, collects the product, and then offers the same for the next animal.</summary>
    public async Task<bool> DoSpeedup()
    {
        if (screen.Locked)
            return false;
        using var busy = screen.Entity.Lock();
        var finish = Finish;
        int cash = SharedUtils.GetSpeedupCashCost(finish);
        bool canPay = cash == 0 || await UserGlobal.EnsureEnoughCash(cash, withInventory: true, LocationType.Recipe, finish);
        if (!canPay)
            return false;
        // The price may have fallen while the player was deciding. Only products that the player doesn't pay for need space in the barn.
        cash = SharedUtils.GetSpeedupCashCost(finish);
        bool hasRoom = cash > 0 || await UserGlobal.EnsureEnoughStorageSpace(recipe.rewards, LocationType.Farm);
        if (!hasRoom || Host.RecipeFromSlot(slot) != recipe)
            return false;
        ItemStack.Cash(cash).AsEnumerable().PlaySpendResources();
        var response = await new Recipes.CollectRecipe { building = screen.Entity.SceneId, slot = slot, cash = cash };
        recipe.sounds?.collectRecipeEvent.PlayOnceInUI();
        DropSystem.Drop(response.rewards ?? [], screen.GetView(slot)!.Rect.ScreenAt(.5f, .5f), screen, skipWaiting: true);
        AutoScreenSystem.TryShowScreens().Forget();
        screen.ShowNextSpeedup(slot);
        return true;
    }
}
