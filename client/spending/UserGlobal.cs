using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.Games;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Spending;

/// <summary>Checks whether the player can and wants to pay, before anything is spent. If something is missing, the player can buy it first.</summary>
/// <remarks>
/// An example is <c>if (await UserGlobal.EnsureEnough(cost, LocationType.Farm)) …</c>. The parameter <c>location</c> tells the analytics where
/// the player is. <c>timeout</c> is the moment from which paying is pointless, for example because a recipe is ready anyway.
/// </remarks>
public static partial class UserGlobal
{
    /// <summary>Returns whether the player has everything that something costs and agrees to pay. Lets the player buy what is missing.</summary>
    /// <param name="items">The cost. Null if it is free.</param>
    /// <param name="needConfirm">Whether to ask before diamonds are spent. Players can turn this question off in the settings.</param>
    public static Task<bool> EnsureEnough(
        IEnumerable<ItemStack>? items,
        LocationType? location,
        Timestamp timeout = default,
        bool needConfirm = true,
        SpeedupType speedupType = SpeedupType.Default)
    {
        ItemStack[] cost = [.. items ?? []];
        if (!Inventory.InstanceReadonly.Enough(cost))
            return ConfirmSpend(cost, withInventory: true, location, timeout);
        return needConfirm ? ConfirmCashSpend(Sum(cost, CurrencyType.Cash), timeout, speedupType: speedupType) : Task.FromResult(true);
    }

    public static Task<bool> EnsureEnough(
        ItemStack item, LocationType? location, Timestamp timeout = default, bool needConfirm = true, SpeedupType speedupType = SpeedupType.Default) =>
        EnsureEnough([item], location, timeout, needConfirm, speedupType);

    /// <summary>Lets the player buy what is missing. Returns whether the player has everything afterwards.</summary>
    /// <param name="items">The cost, with at least one stack.</param>
    /// <param name="withInventory">True if the stacks are the complete cost, false if they are only the missing part.</param>
    public static async Task<bool> ConfirmSpend(
        IEnumerable<ItemStack> items, bool withInventory, LocationType? location, Timestamp timeout = default, SpeedupType speedupType = SpeedupType.Default)
    {
        ItemStack[] cost = [.. items];
        if (cost.All(stack => stack.item == GlobalConfigs.Instance.items.grass))
        {
            // Grass can't be bought, but the tutorial shows where it grows.
            GameSceneGrass.Get()?.ShowGrassTutorial().Forget();
            return false;
        }
        // Golden feed isn't for sale.
        if (cost.All(stack => stack.specialItem is { } special && special == GlobalConfigs.Instance.items.goldenFeed))
            return false;
        static bool IsFromExpedition(ItemStack stack) => stack.stackType is StackType.ExpeditionItem or StackType.ExpeditionCommonItem;
        ItemStack[] expeditionItems = [.. cost.Where(IsFromExpedition)];
        ItemStack[] otherItems = [.. cost.Where(stack => !IsFromExpedition(stack) && !stack.IsCurrency(CurrencyType.Cash) && !stack.IsCurrency(CurrencyType.Money))];
        bool lacksExpeditionItems = withInventory ? !Inventory.InstanceReadonly.Enough(expeditionItems) : expeditionItems.Length > 0;
        // Items from an expedition aren't for sale. If one is missing, don't sell the other missing items, because the player still couldn't pay.
        if (lacksExpeditionItems)
            return await ExpeditionResourcesPopup.Show(new(expeditionItems));
        // Check the coins first: without enough of them, buying the missing items would be useless.
        return await EnsureEnoughMoney(Sum(cost, CurrencyType.Money), withInventory, location, timeout)
            && await NotEnoughResourcesPopup.Show(new(otherItems, withInventory, location, timeout))
            && await EnsureEnoughCash(Sum(cost, CurrencyType.Cash), withInventory, location, timeout, speedupType: speedupType);
    }

    /// <summary>Returns whether the player has enough diamonds and agrees to spend them. If some are missing, opens a popup that leads to the bank.</summary>
    /// <param name="isSpeedup">Whether the player pays to end a waiting time. The price then falls until <paramref name="timeout"/>.</param>
    public static async Task<bool> EnsureEnoughCash(
        int cash, bool withInventory, LocationType? location, Timestamp timeout = default, bool isSpeedup = true, SpeedupType speedupType = SpeedupType.Default)
    {
        if ((withInventory ? Inventory.InstanceReadonly.cash : 0) >= cash)
            return await ConfirmCashSpend(cash, timeout, isSpeedup, speedupType);
        await NotEnoughResourcesPopup.Show(new([ItemStack.Cash(cash)], withInventory, location, timeout));
        return false;
    }

    /// <summary>Returns whether the player has enough coins. If not, opens a popup with a button to the bank.</summary>
    public static async Task<bool> EnsureEnoughMoney(int money, bool withInventory, LocationType? location, Timestamp timeout = default)
    {
        if ((withInventory ? Inventory.InstanceReadonly.money : 0) >= money)
            return true;
        await NotEnoughResourcesPopup.Show(new([ItemStack.Money(money)], withInventory, location, timeout));
        return false;
    }

    /// <summary>Returns whether the items fit into the barn. If not, opens the screen that enlarges it. The player then has to repeat the action.</summary>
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

    /// <summary>Asks the player before diamonds are spent, unless the player has turned this off. Returns whether the diamonds may be spent.</summary>
    /// <inheritdoc cref="EnsureEnoughCash"/>
    public static async Task<bool> ConfirmCashSpend(
        int cash, Timestamp timeout = default, bool isSpeedup = true, SpeedupType speedupType = SpeedupType.Default) =>
        !Status.InstanceReadonly.cashSpendConfirm || cash < 1
            || await ScreenController.Screen<ApprovePurchaseScreen>()
                .Show(new ApprovePurchaseScreen.CashSpendData(cash, timeout, isSpeedup, speedupType))
                .WaitForResult<ApprovePurchaseScreen, bool>();

    /// <summary>Sends a request if the player can and wants to pay for it.</summary>
    /// <param name="onRequestReady">Called immediately before the request is sent. Can still change the request.</param>
    /// <returns>Whether the request was sent.</returns>
    public static async Task<bool> SendRequestIfEnough(
        IEnumerable<ItemStack> items,
        RequestBase request,
        LocationType? location,
        Timestamp timeout = default,
        bool needConfirm = true,
        SpeedupType speedupType = SpeedupType.Default,
        Action? onRequestReady = null)
    {
        if (!await Prepare(items, location, timeout, needConfirm, speedupType, onRequestReady))
            return false;
        await request;
        return true;
    }

    /// <summary>Sends a request that costs diamonds if the player can and wants to pay. If it ends a waiting time, its price is updated first.</summary>
    public static Task<bool> SendRequestIfEnough(
        int cash,
        RequestBase request,
        LocationType? location,
        Timestamp timeout = default,
        bool needConfirm = true,
        SpeedupType speedupType = SpeedupType.Default) =>
        SendRequestIfEnough([ItemStack.Cash(cash)], request, location, timeout, needConfirm, speedupType, () =>
        {
            if (request is ICashSpeedupRequest speedup)
                speedup.Cash = SharedUtils.GetSpeedupCashCost(timeout, speedupType);
        });

    /// <summary>Sends a request if the player can and wants to pay for it. Returns the response, or null if the request wasn't sent.</summary>
    public static async Task<T?> SendRequestIfEnough<T>(
        IEnumerable<ItemStack> items,
        RequestBase<T> request,
        LocationType? location,
        Timestamp timeout = default,
        bool needConfirm = true,
        SpeedupType speedupType = SpeedupType.Default,
        Action? onRequestReady = null)
        where T : Response
    {
        bool canSend = await Prepare(items, location, timeout, needConfirm, speedupType, onRequestReady);
        return canSend ? await request : null;
    }

    /// <summary>Returns whether the player has this much expedition energy. If not, opens a tooltip that sells some. The player must then try again.</summary>
    public static bool EnsureHaveEnergy(int neededEnergy)
    {
        if (Inventory.InstanceReadonly.expeditionEnergy >= neededEnergy)
            return true;
        MainScreen.Instance?.expeditionUI.Object.GetBelow<ExpeditionEnergyCount>()?.ShowBuyEnergyTooltip();
        return false;
    }

    /// <summary>Prepares a request that the player pays for. Returns whether it can be sent now.</summary>
    static async Task<bool> Prepare(
        IEnumerable<ItemStack> items, LocationType? location, Timestamp timeout, bool needConfirm, SpeedupType speedupType, Action? onRequestReady)
    {
        ItemStack[] cost = [.. items];
        if (!await EnsureEnough(cost, location, timeout, needConfirm, speedupType))
            return false;
        cost.PlaySpendResources();
        onRequestReady?.Invoke();
        return true;
    }

    static async Task ShowBarnFull(LocationType location)
    {
        if (!ScreenController.Instance.HasInStack<InventoryUpgradeScreen>())
            await ScreenController.Screen<InventoryUpgradeScreen>().Show(location).WaitForClose();
    }

    static int Sum(ItemStack[] cost, CurrencyType currency) =>
        (int)Math.Min(int.MaxValue, cost.Where(stack => stack.IsCurrency(currency)).Sum(stack => (long)stack.amount));
}
