using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Games;
using Corvane.Gui.Spending;

namespace Corvane.Spending;

/// <summary>Checks whether the player can and wants to pay, before anything is spent. If something is missing, the player can buy it first.</summary>
/// <remarks>
/// An example is <c>if (await UserGlobal.EnsureEnough(cost, LocationType.Farm)) …</c>. These parameters mean the same everywhere:
/// <list type="bullet">
/// <item><c>location</c>: where the player is, for analytics.</item>
/// <item><c>timeout</c>: the moment from which paying is pointless, for example because a recipe is ready anyway. Open questions close then.</item>
/// <item><c>needConfirm</c>: whether to ask before diamonds are spent. Players can turn this question off in the settings.</item>
/// <item><c>isSpeedup</c>: whether the player pays to end the wait until <c>timeout</c>, so that the price falls while the question is open.</item>
/// <item><c>speedupType</c>: the price table for that waiting time.</item>
/// <item><c>withInventory</c>: true if the amounts are a complete cost, false if they are only what the player lacks.</item>
/// </list>
/// This part checks the cost. The others send requests that cost something, and let the player place objects on the farm.
/// </remarks>
public static partial class UserGlobal
{
    /// <summary>Returns whether the player has everything that something costs and agrees to pay. Lets the player buy what is missing.</summary>
    public static Task<bool> EnsureEnough(
        IEnumerable<ItemStack>? items, LocationType? location,
        Timestamp timeout = default, bool needConfirm = true, SpeedupType speedupType = SpeedupType.Default)
    {
        ItemStack[] cost = [.. items ?? []];
        // The price table only matters for speed-ups, which cost nothing but diamonds. Without enough of them, there is nothing to confirm yet.
        if (!Inventory.InstanceReadonly.Enough(cost))
            return ConfirmSpend(cost, withInventory: true, location, timeout);
        return needConfirm ? ConfirmCashSpend(Sum(cost, CurrencyType.Cash), timeout, speedupType: speedupType) : Task.FromResult(true);
    }

    public static Task<bool> EnsureEnough(
        ItemStack item, LocationType? location, Timestamp timeout = default, bool needConfirm = true, SpeedupType speedupType = SpeedupType.Default) =>
        EnsureEnough([item], location, timeout, needConfirm, speedupType);

    /// <summary>Lets the player buy what is missing. Returns whether the player has everything afterwards.</summary>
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
        // Golden feed isn't for sale. A cost that contains other items, too, leads to the popup below.
        if (cost.All(stack => stack.specialItem is { } special && special == GlobalConfigs.Instance.items.goldenFeed))
            return false;
        // Items from an expedition aren't for sale. If one is missing, don't sell the other missing items, because the player still couldn't pay.
        ItemStack[] expeditionItems = [.. cost.Where(IsFromExpedition)];
        bool lacksExpeditionItems = withInventory ? !Inventory.InstanceReadonly.Enough(expeditionItems) : expeditionItems.Length > 0;
        if (lacksExpeditionItems)
            return await ExpeditionResourcesPopup.Show(new(expeditionItems));
        // Check the coins first: without enough of them, buying the missing items would be useless.
        var otherItems = cost.Where(stack => !IsFromExpedition(stack) && !stack.IsCurrency(CurrencyType.Cash) && !stack.IsCurrency(CurrencyType.Money));
        return await EnsureEnoughMoney(Sum(cost, CurrencyType.Money), withInventory, location, timeout)
            && await NotEnoughResourcesPopup.Show(new(otherItems, withInventory, location, timeout))
            && await EnsureEnoughCash(Sum(cost, CurrencyType.Cash), withInventory, location, timeout, speedupType: speedupType);
    }

    /// <summary>Returns whether the player has enough diamonds and agrees to spend them. If some are missing, opens a popup that leads to the bank.</summary>
    public static async Task<bool> EnsureEnoughCash(
        int cash, bool withInventory, LocationType? location, Timestamp timeout = default, bool isSpeedup = true, SpeedupType speedupType = SpeedupType.Default)
    {
        if ((withInventory ? Inventory.InstanceReadonly.cash : 0) >= cash)
            return await ConfirmCashSpend(cash, timeout, isSpeedup, speedupType);
        await NotEnoughResourcesPopup.Show(new([ItemStack.Cash(cash)], withInventory, location, timeout));
        return false;
    }

    /// <summary>Asks the player before diamonds are spent, unless the player has turned this off. Returns whether the diamonds may be spent.</summary>
    public static async Task<bool> ConfirmCashSpend(
        int cash, Timestamp timeout = default, bool isSpeedup = true, SpeedupType speedupType = SpeedupType.Default) =>
        !Status.InstanceReadonly.cashSpendConfirm || cash < 1
            || await ScreenController.Screen<ApprovePurchaseScreen>()
                .Show(new ApprovePurchaseScreen.CashSpendData(cash, timeout, isSpeedup, speedupType))
                .WaitForResult<ApprovePurchaseScreen, bool>();

    /// <summary>Returns whether the player has enough coins. If not, opens a popup with a button to the bank.</summary>
    public static async Task<bool> EnsureEnoughMoney(int money, bool withInventory, LocationType? location, Timestamp timeout = default)
    {
        if ((withInventory ? Inventory.InstanceReadonly.money : 0) >= money)
            return true;
        await NotEnoughResourcesPopup.Show(new([ItemStack.Money(money)], withInventory, location, timeout));
        return false;
    }

    static bool IsFromExpedition(ItemStack stack) => stack.stackType is StackType.ExpeditionItem or StackType.ExpeditionCommonItem;

    static int Sum(ItemStack[] cost, CurrencyType currency) =>
        (int)Math.Min(int.MaxValue, cost.Where(stack => stack.IsCurrency(currency)).Sum(stack => (long)stack.amount));
}
