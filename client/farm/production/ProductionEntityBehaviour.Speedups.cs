using Corvane.Gui;
using Corvane.Gui.World;
using Corvane.Shell;
using Corvane.Spending;
using Corvane.World;

namespace Corvane.Farm;

// Shows the remaining time of a running recipe, and lets the player pay to shorten it. Only for buildings with one slot, such as fields and trees.
public abstract partial class ProductionEntityBehaviour
{
    /// <summary>The production of this building while a recipe is running, otherwise null.</summary>
    RecipeHostSingle? Running => Recipes is RecipeHostSingle host && CanSpeedup(host) ? host : null;

    /// <summary>Returns whether a recipe is running that isn't finished yet.</summary>
    public static bool CanSpeedup(RecipeHostSingle? host) => host is { IsEmpty: false, Finished: false };

    /// <summary>Lets the player pay to finish the running recipe (with diamonds) or to shorten it (with items such as compost).</summary>
    /// <param name="cost">The items with which the player pays, or null for diamonds.</param>
    /// <returns>False if no recipe is running, or if the player can't or doesn't want to pay.</returns>
    public async Task<bool> TrySpeedupSingle(ItemStack[]? cost = null)
    {
        if (Running is not { } host)
            return false;
        using var busy = Lock();
        var finish = host.FinishTime;
        // The price of -1 means that the player pays with items. For diamonds, SendRequestIfEnough replaces it by the current price.
        var request = new Modules.Recipes.SpeedupRecipe { building = SceneId, cash = -1 };
        bool isPaid = await (cost != null
            ? UserGlobal.SendRequestIfEnough(cost, request, LocationType.Recipe, finish)
            : UserGlobal.SendRequestIfEnough(SharedUtils.GetSpeedupCashCost(finish), request, LocationType.Recipe, finish));
        if (!isPaid)
            return false;
        OnSingleSpeedup();
        if (host.Finished)
            AutoScreenSystem.TryShowScreens().Forget();
        return true;
    }

    /// <summary>Finishes the running recipes of several buildings with one payment in diamonds.</summary>
    /// <returns>False if no recipe is running, or if the player can't or doesn't want to pay.</returns>
    public static async Task<bool> SpeedupMultiple(IEnumerable<ProductionEntityBehaviour> entities)
    {
        ProductionEntityBehaviour[] running = [.. entities.Where(entity => entity.Running != null)];
        if (running.Length == 0)
            return false;
        var request = new Modules.Recipes.SpeedupRecipes();
        int total = 0;
        foreach (var entity in running)
        {
            int price = SharedUtils.GetSpeedupCashCost(entity.Recipes!.FinishTime);
            request.Add(entity.SceneId, price);
            total += price;
        }
        LockInstance[] locks = [.. running.Select(entity => entity.Lock())];
        bool isPaid;
        using (new Finally(() => Array.ForEach(locks, busy => busy.Dispose())))
            isPaid = await UserGlobal.SendRequestIfEnough(total, request, LocationType.Recipe);
        if (!isPaid)
            return false;
        foreach (var entity in running)
            entity.OnSingleSpeedup();
        AutoScreenSystem.TryShowScreens().Forget();
        return true;
    }

    /// <summary>Called when the player has paid to speed up the running recipe.</summary>
    protected virtual void OnSingleSpeedup() { }

    /// <summary>Called when the player clicks the button for speeding up in the building's tooltip. Returns whether the player has paid.</summary>
    protected virtual Task<bool> SpeedupFromTooltip() => TrySpeedupSingle();

    /// <summary>Shows the remaining time until the product is ready. Returns null if nothing is being produced.</summary>
    /// <param name="autoHide">Whether the tooltip closes when the player presses something else.</param>
    protected SpeedupTooltip? ShowSpeedupTooltip(bool autoHide = true)
    {
        if (Running?.RecipeFromSlot(0) is not { } recipe)
            return null;
        var product = recipe.rewards[0];
        return SpeedupTooltip.Show(this, Data.height, product.GetIcon(), product.item!.caption, GetProgress, new SingleSpeedup(this), autoHide);

        (Timestamp, Duration)? GetProgress() => Running is { } host ? (host.FinishTime, host.Duration) : null;
    }

    sealed class SingleSpeedup(ProductionEntityBehaviour entity) : ISpeedable
    {
        public int GetSpeedupCost() => SharedUtils.GetSpeedupCashCost(entity.Recipes!.FinishTime);

        public Task<bool> DoSpeedup() => entity.SpeedupFromTooltip();
    }
}
