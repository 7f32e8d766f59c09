using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Games;
using Corvane.Gui.Spending;

namespace Corvane.Spending;

/// <summary>Checks whether the player can and wants to pay, before anything is spent. If something is missing, the player can buy it first.</summary>
/// <remarks>An example is <c>if (await UserGlobal.EnsureEnough(cost, LocationType.Farm)) …</c>
/// This part checks the cost. The others send requests that cost something, and let the player place objects on the farm.</remarks>
public static partial class UserGlobal
{
    /// <summary>Returns whether the player has everything that something costs and agrees to pay. Lets the player buy what is missing.</summary>
    /// <param name="location">Where the player is, for analytics.</param>
    /// <param name="timeout">The time from which paying is pointless, for example because a recipe is ready anyway. Open questions close then.</param>
    /// <param name="needConfirm">Whether to ask before diamonds are spent. Players can turn this question off in the settings.</param>
    /// <param name="speedupType">The price table for a player who pays to end the wait until <paramref name="timeout"/>.</param>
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
    /// <param name="items">The cost. The player must lack some of it.</param>
    /// <param name="withInventory">Whether to compare the cost with what the player has. False if the caller has already subtracted that.</param>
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
        ItemStack[] expeditionItems = [.. cost.Where(stack => stack.IsFromExpedition())];
        bool lacksExpeditionItems = withInventory ? !Inventory.InstanceReadonly.Enough(expeditionItems) : expeditionItems.Length > 0;
        if (lacksExpeditionItems)
            return await ExpeditionResourcesPopup.Show(new(expeditionItems));
        var otherItems = cost.Where(stack => !stack.IsFromExpedition() && !stack.IsCurrency(CurrencyType.Cash) && !stack.IsCurrency(CurrencyType.Money));
        // Each of these popups opens only if something is missing. The coins come first: without enough of them, buying the items would be useless.
        return await EnsureEnoughMoney(Sum(cost, CurrencyType.Money), withInventory, location, timeout)
            && await NotEnoughResourcesPopup.Show(new(otherItems, withInventory, location, timeout))
            && await EnsureEnoughCash(Sum(cost, CurrencyType.Cash), withInventory, location, timeout, speedupType: speedupType);
    }

    /// <summary>Returns whether the player has enough coins. If not, opens a popup that leads to the bank.</summary>
    public static async Task<bool> EnsureEnoughMoney(int money, bool withInventory, LocationType? location, Timestamp timeout = default)
    {
        if ((withInventory ? Inventory.InstanceReadonly.money : 0) >= money)
            return true;
        await NotEnoughResourcesPopup.Show(new([ItemStack.Money(money)], withInventory, location, timeout));
        return false;
    }

    /// <summary>Returns whether the player has enough diamonds and agrees to spend them. If some are missing, opens the same popup as for coins.</summary>
    public static async Task<bool> EnsureEnoughCash(
        int cash, bool withInventory, LocationType? location, Timestamp timeout = default, bool isSpeedup = true, SpeedupType speedupType = SpeedupType.Default)
    {
        if ((withInventory ? Inventory.InstanceReadonly.cash : 0) >= cash)
            return await ConfirmCashSpend(cash, timeout, isSpeedup, speedupType);
        await NotEnoughResourcesPopup.Show(new([ItemStack.Cash(cash)], withInventory, location, timeout));
        return false;
    }

    /// <summary>Asks the player before diamonds are spent, unless the player has turned this off. Returns whether the diamonds may be spent.</summary>
    /// <param name="isSpeedup">Whether the player pays to end the wait until <paramref name="timeout"/>, if there is one, so that the price falls.</param>
    public static async Task<bool> ConfirmCashSpend(
        int cash, Timestamp timeout = default, bool isSpeedup = true, SpeedupType speedupType = SpeedupType.Default) =>
        !Status.InstanceReadonly.cashSpendConfirm || cash < 1
            || await ScreenController.Screen<ApprovePurchaseScreen>()
                .Show(new ApprovePurchaseScreen.CashSpendData(cash, timeout, isSpeedup, speedupType))
                .WaitForResult<ApprovePurchaseScreen, bool>();

    static int Sum(ItemStack[] cost, CurrencyType currency) =>
        WalletMath.Saturate(cost.Where(stack => stack.IsCurrency(currency)).Sum(stack => (long)stack.amount));
}
