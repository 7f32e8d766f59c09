using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.Games;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Spending;

/// <summary>
/// Asked before anything is spent: <c>if (await UserGlobal.EnsureEnough(cost, LocationType.Farm)) …</c>. What is missing is
/// offered to the player, and the answer tells whether the action may go on.
/// </summary>
/// <remarks>Locations are where the player is, for the statistics. A timeout is when that which is paid for comes by itself.</remarks>
public static partial class UserGlobal
{
    /// <param name="items">Null costs nothing.</param>
    /// <param name="needConfirm">Players who want that are asked before cash is spent.</param>
    public static Task<bool> EnsureEnough(IEnumerable<ItemStack>? items, LocationType? location, Timestamp timeout = default, bool needConfirm = true, SpeedupType speedupType = SpeedupType.Default)
    {
        ItemStack[] cost = [.. items ?? []];
        if (!Inventory.InstanceReadonly.Enough(cost))
            return ConfirmSpend(cost, withInventory: true, location, timeout);
        return needConfirm ? ConfirmCashSpend(Sum(cost, CurrencyType.Cash), timeout, speedupType: speedupType) : Task.FromResult(true);
    }

    public static Task<bool> EnsureEnough(ItemStack item, LocationType? location, Timestamp timeout = default, bool needConfirm = true, SpeedupType speedupType = SpeedupType.Default) =>
        EnsureEnough([item], location, timeout, needConfirm, speedupType);

    /// <summary>Offers what is missing.</summary>
    /// <param name="withInventory">The stacks are a whole cost; else they are what is missing of it.</param>
    public static async Task<bool> ConfirmSpend(IEnumerable<ItemStack> items, bool withInventory, LocationType? location, Timestamp timeout = default, SpeedupType speedupType = SpeedupType.Default)
    {
        ItemStack[] cost = [.. items];
        if (cost.All(stack => stack.item == GlobalConfigs.Instance.items.grass))
        {
            // It can't be bought, but it grows in front of the house.
            GameSceneGrass.Get()?.ShowGrassTutorial().Forget();
            return false;
        }
        // Nobody sells it.
        if (cost.All(stack => stack.specialItem is { } special && special == GlobalConfigs.Instance.items.goldenFeed))
            return false;
        ItemStack[] things = [.. cost.Where(stack => !stack.IsCurrency(CurrencyType.Cash) && !stack.IsCurrency(CurrencyType.Money))];
        var found = things.ToLookup(stack => stack.stackType is StackType.ExpeditionItem or StackType.ExpeditionCommonItem);
        // What the way yields can't be had here. Only when it is all there, the rest is worth buying.
        if (!withInventory && found[true].Any() || !Inventory.InstanceReadonly.Enough(found[true]))
            return await ExpeditionResourcesPopup.Show(new(found[true]));
        things = [.. found[false]];
        // Whoever lacks coins has to earn them first, and would have bought the things in vain.
        return await EnsureEnoughMoney(Sum(cost, CurrencyType.Money), withInventory, location, timeout)
            && await NotEnoughResourcesPopup.Show(new(things, withInventory, location, timeout))
            && await EnsureEnoughCash(Sum(cost, CurrencyType.Cash), withInventory, location, timeout, speedupType: speedupType);
    }

    /// <summary>Who lacks cash is shown the way to it, and has to begin anew.</summary>
    /// <param name="isSpeedup">The price is for the time until then, and falls. Else something is bought that is of no use later.</param>
    public static async Task<bool> EnsureEnoughCash(int cash, bool withInventory, LocationType? location, Timestamp timeout = default, bool isSpeedup = true, SpeedupType speedupType = SpeedupType.Default)
    {
        if ((withInventory ? Inventory.InstanceReadonly.cash : 0) >= cash)
            return await ConfirmCashSpend(cash, timeout, isSpeedup, speedupType);
        await NotEnoughResourcesPopup.Show(new([ItemStack.Cash(cash)], withInventory, location, timeout));
        return false;
    }

    /// <inheritdoc cref="EnsureEnoughCash"/>
    public static async Task<bool> EnsureEnoughMoney(int money, bool withInventory, LocationType? location, Timestamp timeout = default)
    {
        if ((withInventory ? Inventory.InstanceReadonly.money : 0) >= money)
            return true;
        await NotEnoughResourcesPopup.Show(new([ItemStack.Money(money)], withInventory, location, timeout));
        return false;
    }

    /// <summary>Goods that don't fit lead to a larger barn. The player then has to begin anew.</summary>
    public static async Task<bool> EnsureEnoughStorageSpace(IEnumerable<ItemStack>? items, LocationType location)
    {
        if (items == null || Inventory.InstanceReadonly.EnoughStorageLimit(items))
            return true;
        await ShowBarnFull(location);
        return false;
    }

    /// <inheritdoc cref="EnsureEnoughStorageSpace(IEnumerable{ItemStack}, LocationType)"/>
    public static async Task<bool> EnsureEnoughStorageSpace(int itemsCount, LocationType location)
    {
        if (Inventory.InstanceReadonly.EnoughStorageLimit(itemsCount))
            return true;
        await ShowBarnFull(location);
        return false;
    }

    /// <summary>Players who want that are asked before diamonds are spent.</summary>
    /// <inheritdoc cref="EnsureEnoughCash"/>
    public static async Task<bool> ConfirmCashSpend(int cash, Timestamp timeout = default, bool isSpeedup = true, SpeedupType speedupType = SpeedupType.Default) =>
        !Status.InstanceReadonly.cashSpendConfirm || cash < 1
            || await ScreenController.Screen<ApprovePurchaseScreen>().Show(new ApprovePurchaseScreen.CashSpendData(cash, timeout, isSpeedup, speedupType)).WaitForResult<ApprovePurchaseScreen, bool>();

    /// <summary>Sends the request if the player can and wants to pay for it.</summary>
    /// <param name="onRequestReady">The last chance to change the request.</param>
    /// <returns>Whether it was sent.</returns>
    public static async Task<bool> SendRequestIfEnough(
        IEnumerable<ItemStack> items, RequestBase request, LocationType? location, Timestamp timeout = default, bool needConfirm = true, SpeedupType speedupType = SpeedupType.Default, Action? onRequestReady = null)
    {
        ItemStack[] cost = [.. items];
        if (!await EnsureEnough(cost, location, timeout, needConfirm, speedupType))
            return false;
        cost.PlaySpendResources();
        onRequestReady?.Invoke();
        await request;
        return true;
    }

    /// <summary>The same for a price in cash. That of a speed-up is read once more, since it may have fallen meanwhile.</summary>
    public static Task<bool> SendRequestIfEnough(
        int cash, RequestBase request, LocationType? location, Timestamp timeout = default, bool needConfirm = true, SpeedupType speedupType = SpeedupType.Default) =>
        SendRequestIfEnough([ItemStack.Cash(cash)], request, location, timeout, needConfirm, speedupType, () =>
        {
            if (request is ICashSpeedupRequest speedup)
                speedup.Cash = SharedUtils.GetSpeedupCashCost(timeout, speedupType);
        });

    /// <summary>The same for a request that answers something. Null: it wasn't sent.</summary>
    public static async Task<T?> SendRequestIfEnough<T>(
        IEnumerable<ItemStack> items, RequestBase<T> request, LocationType? location, Timestamp timeout = default, bool needConfirm = true, SpeedupType speedupType = SpeedupType.Default, Action? onRequestReady = null) where T : Response
    {
        ItemStack[] cost = [.. items];
        if (!await EnsureEnough(cost, location, timeout, needConfirm, speedupType))
            return null;
        cost.PlaySpendResources();
        onRequestReady?.Invoke();
        return await request;
    }

    /// <summary>For a step of an expedition. Who lacks energy is offered some at its counter, and has to begin anew.</summary>
    public static bool EnsureHaveEnergy(int neededEnergy)
    {
        if (Inventory.InstanceReadonly.expeditionEnergy >= neededEnergy)
            return true;
        MainScreen.Instance?.expeditionUI.Object.GetBelow<ExpeditionEnergyCount>()?.ShowBuyEnergyTooltip();
        return false;
    }

    static async Task ShowBarnFull(LocationType location)
    {
        if (!ScreenController.Instance.HasInStack<InventoryUpgradeScreen>())
            await ScreenController.Screen<InventoryUpgradeScreen>().Show(location).WaitForClose();
    }

    static int Sum(ItemStack[] cost, CurrencyType currency) => (int)Math.Min(int.MaxValue, cost.Where(stack => stack.IsCurrency(currency)).Sum(stack => (long)stack.amount));
}
