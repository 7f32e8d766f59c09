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

    public static bool CanSpeedup(RecipeHostSingle? host) => host is { IsEmpty: false, Finished: false };

    /// <summary>Shows the remaining time until the product is ready, with a button that ends the wait. Returns null if nothing is being produced.</summary>
    /// <param name="autoHide">Whether the tooltip closes when the player presses something else.</param>
    protected SpeedupTooltip? ShowSpeedupTooltip(bool autoHide = true)
    {
        if (Running?.RecipeFromSlot(0) is not { } recipe)
            return null;
        var product = recipe.rewards[0];
        return SpeedupTooltip.Show(this, Data.height, product.GetIcon(), product.item!.caption, GetProgress, new SingleSpeedup(this), autoHide);

        (Timestamp, Duration)? GetProgress() => Running is { } host ? (host.FinishTime, host.Duration) : null;
    }

    /// <summary>Handles a click on the tooltip's button. Fields override this to offer the same for the next field afterwards.</summary>
    /// <returns>Whether the player has paid.</returns>
    protected virtual Task<bool> SpeedupFromTooltip() => TrySpeedupSingle();

    /// <summary>Lets the player pay to finish the running recipe (with diamonds) or to shorten it (with items such as compost).</summary>
    /// <param name="cost">The items with which the player pays, or null for diamonds.</param>
    /// <returns>False if no recipe is running, or if the player can't or doesn't want to pay.</returns>
    public async Task<bool> TrySpeedupSingle(ItemStack[]? cost = null)
    {
        if (Running is not { } host)
            return false;
        using var busy = Lock();
        var finish = host.FinishTime;
        int price = SharedUtils.GetSpeedupCashCost(finish);
        // A negative price tells the request that the player pays with items.
        var request = new Modules.Recipes.SpeedupRecipe { building = SceneId, cash = cost == null ? price : -1 };
        bool isPaid = await (cost == null
            ? UserGlobal.SendRequestIfEnough(price, request, LocationType.Recipe, finish)
            : UserGlobal.SendRequestIfEnough(cost, request, LocationType.Recipe, finish));
        if (!isPaid)
            return false;
        OnSingleSpeedup();
        if (host.Finished)
            AutoScreenSystem.TryShowScreens().Forget();
        return true;
    }

    /// <summary>Finishes the running recipes of several buildings with one payment in diamonds, if the player can and wants to pay.</summary>
    public static async Task SpeedupMultiple(IEnumerable<ProductionEntityBehaviour> entities)
    {
        ProductionEntityBehaviour[] running = [.. entities.Where(entity => entity.Running != null)];
        if (running.Length == 0)
            return;
        bool isPaid = await PayForAll(running);
        if (!isPaid)
            return;
        foreach (var entity in running)
            entity.OnSingleSpeedup();
        AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>Lets the player pay for finishing these recipes, and sends the request. The buildings ignore clicks meanwhile.</summary>
    static async Task<bool> PayForAll(ProductionEntityBehaviour[] running)
    {
        LockInstance[] locks = [.. running.Select(entity => entity.Lock())];
        using var end = new Finally(() => Array.ForEach(locks, busy => busy.Dispose()));
        var request = new Modules.Recipes.SpeedupRecipes();
        foreach (var entity in running)
            request.Add(entity.SceneId, SharedUtils.GetSpeedupCashCost(entity.Recipes!.FinishTime));
        return await UserGlobal.SendRequestIfEnough(request.cashById!.Values.Sum(), request, LocationType.Recipe);
    }

    /// <summary>Called when the player has paid to speed up the running recipe. Fields override this to animate their crop.</summary>
    protected virtual void OnSingleSpeedup() { }

    /// <summary>Ends the wait for the recipe. The building itself is <see cref="ISpeedable"/>, too, but only for its construction.</summary>
    sealed class SingleSpeedup(ProductionEntityBehaviour entity) : ISpeedable
    {
        public int GetSpeedupCost() => SharedUtils.GetSpeedupCashCost(entity.Recipes!.FinishTime);

        public Task<bool> DoSpeedup() => entity.SpeedupFromTooltip();
    }
}
