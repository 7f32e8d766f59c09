using Corvane.Spending;

namespace Corvane.Gui.Story;

/// <summary>Buys the items that the player lacks for a timed action, and counts them up on its card. The screen can then complete the action.</summary>
static class TimedActionPurchase
{
    /// <returns>False if the player can't or doesn't want to pay.</returns>
    public static async Task<bool> Run(TimepressActionViewState card, ItemStack cost)
    {
        ItemStack[] missing = [.. SharedUtils.GetMissingItems([cost])];
        int before = Inventory.InstanceReadonly.Count(cost);
        var purchase = new Inventory.Buy { stacks = missing, location = LocationType.Tale };
        // Otherwise, the card would show all items as soon as they are bought, before the animation counts them up.
        using var pause = card.PauseUpdates();
        bool isBought = await UserGlobal.SendRequestIfEnough(SharedUtils.GetCashCost(missing), purchase, LocationType.Tale);
        if (!isBought)
            return false;
        using (ScreenController.LockScreen())
            await card.PlayBuyItemsAnim(before);
        return true;
    }
}
