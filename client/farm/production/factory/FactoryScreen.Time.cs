using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.Spending;

namespace Corvane.Gui.Farm;

// The remaining time of the recipe in the machine, and the button that finishes it for diamonds.
public sealed partial class FactoryScreen
{
    static readonly Lkey Full = "Shelf full";

    void ShowTime()
    {
        var finish = Host.FinishTime;
        if (Host.RecipeFromSlot(Host.Ready) is not { } recipe)
            return;
        if (Host.IsFullStorage)
            Machine.ShowTime(1, Full.ToString(), 0);
        else
            Machine.ShowTime(
                1 - finish.TimeLeft / Recipes.InstanceReadonly.GetDuration(recipe, Host.Start),
                finish.TimeLeft.GetFormatter().Countdown,
                SharedUtils.GetSpeedupCashCost(finish));
    }

    /// <summary>Lets the player pay diamonds to finish the recipe in the machine. The product doesn't go to the shelf, but directly to the player.</summary>
    async Task Speedup()
    {
        // First collects the products that the player has already taken. Otherwise, the paid product could use up their space in the barn.
        await _shelf.Send();
        if (!active || Locked || Host.RecipeFromSlot(Host.Ready) is not { } recipe)
            return;
        var finish = Host.FinishTime;
        var started = Host.Start;
        int cash = SharedUtils.GetSpeedupCashCost(finish);
        if (!await UserGlobal.EnsureEnoughCash(cash, withInventory: true, LocationType.Recipe, finish))
            return;
        // If the recipe has finished while the player was deciding, its product is on the shelf, and the machine works on the next one.
        Host.Collapse();
        if (Host.Start != started || Host.RecipeFromSlot(Host.Ready) != recipe)
            return;
        // The price may have fallen, too. Only products that the player doesn't pay for need space in the barn.
        cash = SharedUtils.GetSpeedupCashCost(finish);
        if (cash == 0 && !await UserGlobal.EnsureEnoughStorageSpace(recipe.rewards, LocationType.Farm))
            return;
        recipe.sounds?.collectRecipeEvent.PlayOnceInUI();
        ItemStack.Cash(cash).AsEnumerable().PlaySpendResources();
        using (Lock())
        {
            Machine.ForgetRecipe();
            var response = await new Recipes.CollectRecipe { building = Entity.SceneId, slot = Host.Ready, cash = cash };
            DropSystem.Drop(response.rewards ?? [], Machine.Rect.ScreenAt(.3f, .5f), this, skipWaiting: true);
        }
        AutoScreenSystem.TryShowScreens().Forget();
    }
}
