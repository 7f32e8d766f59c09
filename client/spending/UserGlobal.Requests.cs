using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.Games;
using Corvane.Gui.Shell;

namespace Corvane.Spending;

// Sends requests that cost something, and checks whether the player has space for items and energy for expeditions.
public static partial class UserGlobal
{
    /// <summary>Sends a request if the player can and wants to pay for it. Returns whether it was sent.</summary>
    /// <param name="timeout">The time from which paying is pointless, for example because a recipe is ready anyway. By default, there is none.</param>
    /// <param name="needConfirm">Whether to ask before diamonds are spent. Players can turn this question off in the settings.</param>
    /// <param name="speedupType">The price table for ending the wait until <paramref name="timeout"/>.</param>
    /// <param name="onRequestReady">Called immediately before the request is sent. Can still change the request.</param>
    public static async Task<bool> SendRequestIfEnough(
        IEnumerable<ItemStack> items, RequestBase request, LocationType? location,
        Timestamp timeout = default, bool needConfirm = true, SpeedupType speedupType = SpeedupType.Default, Action? onRequestReady = null)
    {
        ItemStack[] cost = [.. items];
        if (!await EnsureEnough(cost, location, timeout, needConfirm, speedupType))
            return false;
        cost.PlaySpendResources();
        onRequestReady?.Invoke();
        await request;
        return true;
    }

    /// <summary>Sends a request if the player can and wants to pay for it. Returns the response, or null if the request wasn't sent.</summary>
    /// <inheritdoc cref="SendRequestIfEnough(IEnumerable{ItemStack}, RequestBase, LocationType?, Timestamp, bool, SpeedupType, Action?)"/>
    public static async Task<T?> SendRequestIfEnough<T>(
        IEnumerable<ItemStack> items, RequestBase<T> request, LocationType? location,
        Timestamp timeout = default, bool needConfirm = true, SpeedupType speedupType = SpeedupType.Default, Action? onRequestReady = null)
        where T : Response
    {
        bool isSent = await SendRequestIfEnough(items, (RequestBase)request, location, timeout, needConfirm, speedupType, onRequestReady);
        return isSent ? request.Response : null;
    }

    /// <summary>Sends a request that costs diamonds if the player can and wants to pay. Returns whether it was sent.</summary>
    public static Task<bool> SendRequestIfEnough(
        int cash, RequestBase request, LocationType? location,
        Timestamp timeout = default, bool needConfirm = true, SpeedupType speedupType = SpeedupType.Default) =>
        SendRequestIfEnough([ItemStack.Cash(cash)], request, location, timeout, needConfirm, speedupType, () =>
        {
            // The price of a speed-up may have fallen while the player was being asked.
            if (request is ICashSpeedupRequest speedup)
                speedup.Cash = SharedUtils.GetSpeedupCashCost(timeout, speedupType);
        });

    /// <summary>Returns whether the items fit into the barn. If not, opens the screen that enlarges it. The player then has to repeat the action.</summary>
    /// <param name="items">The items that the player is about to receive. Null counts as no items.</param>
    public static Task<bool> EnsureEnoughStorageSpace(IEnumerable<ItemStack>? items, LocationType location) =>
        EnsureEnoughStorageSpace(items == null || Inventory.InstanceReadonly.EnoughStorageLimit(items), location);

    /// <inheritdoc cref="EnsureEnoughStorageSpace(IEnumerable{ItemStack}, LocationType)"/>
    public static Task<bool> EnsureEnoughStorageSpace(int itemsCount, LocationType location) =>
        EnsureEnoughStorageSpace(Inventory.InstanceReadonly.EnoughStorageLimit(itemsCount), location);

    static async Task<bool> EnsureEnoughStorageSpace(bool hasSpace, LocationType location)
    {
        if (!hasSpace && !ScreenController.Instance.HasInStack<InventoryUpgradeScreen>())
            await ScreenController.Screen<InventoryUpgradeScreen>().Show(location).WaitForClose();
        return hasSpace;
    }

    /// <summary>Returns whether the player has this much expedition energy. If not, opens a tooltip that sells some. The player must then try again.</summary>
    public static bool EnsureHaveEnergy(int neededEnergy)
    {
        if (Inventory.InstanceReadonly.expeditionEnergy >= neededEnergy)
            return true;
        // The counter is only active on the map of an expedition.
        MainScreen.Instance?.expeditionUI.Object.GetBelow<ExpeditionEnergyCount>()?.ShowBuyEnergyTooltip();
        return false;
    }
}
