using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.Spending;

namespace Corvane.Gui.Farm;

// Follows the recipe in the machine: shows its remaining time, refreshes the panel when it has finished, and lets the player pay to finish it at once.
public sealed partial class FactoryScreen
{
    static readonly Lkey Full = "Shelf full";

    /// <summary>The number of products on the shelf when the time was last shown.</summary>
    int _shownProducts;

    /// <summary>The recipe in the machine, or null. The finished products fill the first slots, so their number is the index of the machine's slot.</summary>
    RecipeData? Running => Host.RecipeFromSlot(Host.Ready);

    /// <summary>Shows the remaining time. If a product has finished or the player has chosen another factory, refreshes the whole panel instead.</summary>
    void Tick()
    {
        if (!active)
            return;
        Host.Collapse(); // Updates Host.Ready to the current time.
        if (_skipAnimations || Host.Ready != _shownProducts)
            OnRefresh(); // Also calls ShowTime.
        else
            ShowTime();
    }

    void OnApplicationPause(bool paused)
    {
        if (paused || !active)
            return;
        _skipAnimations = true; // What has happened while the window was minimised isn't animated any more.
        OnRefresh();
    }

    void ShowTime()
    {
        _shownProducts = Host.Ready;
        if (Running is not { } recipe)
            return;
        var finish = Host.FinishTime;
        // While the shelf is full, production stops, and the button with the price is hidden.
        if (Host.IsFullStorage)
            Machine.ShowTime(progress: 1, Full.ToString(), price: 0);
        else
            Machine.ShowTime(
                1 - finish.TimeLeft / Recipes.InstanceReadonly.GetDuration(recipe, Host.Start),
                finish.TimeLeft.GetFormatter().Countdown,
                SharedUtils.GetSpeedupCashCost(finish));
    }

    /// <summary>Lets the player pay diamonds to finish the recipe in the machine. Does nothing if it finishes while the player is deciding.</summary>
    async Task Speedup()
    {
        // First collects the products that the player has already taken. Otherwise, the paid product could use up their space in the barn.
        await _line.Shelf.Send();
        if (!active || Locked || Running is not { } recipe)
            return;
        var finish = Host.FinishTime;
        var started = Host.Start;
        bool canPay = await UserGlobal.EnsureEnoughCash(SharedUtils.GetSpeedupCashCost(finish), withInventory: true, LocationType.Recipe, finish);
        if (!canPay)
            return;
        Host.Collapse();
        // The next recipe in the machine can be the same, but it has another start.
        bool isStillRunning = Host.Start == started && Running == recipe;
        // The price falls with the remaining time. The player pays what it is now.
        if (isStillRunning)
            await CollectRunning(recipe, SharedUtils.GetSpeedupCashCost(finish));
    }

    /// <summary>Finishes the recipe in the machine. Its product doesn't go to the shelf, but directly to the player.</summary>
    /// <param name="price">The price in diamonds. In some tutorials, it is 0. The product then needs space in the barn.</param>
    async Task CollectRunning(RecipeData recipe, int price)
    {
        bool hasRoom = price > 0 || await UserGlobal.EnsureEnoughStorageSpace(recipe.rewards, LocationType.Farm);
        if (!hasRoom)
            return;
        recipe.sounds?.collectRecipeEvent.PlayOnceInUI();
        ItemStack.Cash(price).AsEnumerable().PlaySpendResources();
        using (Lock())
        {
            // Otherwise, the product would also fly to the shelf.
            Machine.ForgetRecipe();
            var response = await new Recipes.CollectRecipe { building = Entity.SceneId, slot = Host.Ready, cash = price };
            DropSystem.Drop(response.rewards ?? [], Machine.Rect.ScreenAt(.3f, .5f), this, skipWaiting: true);
        }
        AutoScreenSystem.TryShowScreens().Forget();
    }
}
