using Corvane.Gui;
using Corvane.Gui.Spending;

namespace Corvane.Spending;

// Checks whether the player has enough coins or diamonds, and agrees to spend diamonds.
public static partial class UserGlobal
{
    /// <summary>Returns whether the player has enough coins. If not, opens a popup that leads to the bank.</summary>
    /// <inheritdoc cref="ConfirmSpend"/>
    public static Task<bool> EnsureEnoughMoney(int money, bool withInventory, LocationType? location, Timestamp timeout = default) =>
        // The popup opens only if something is missing. It doesn't sell coins or diamonds itself, so the result is then false.
        NotEnoughResourcesPopup.Show(new([ItemStack.Money(money)], withInventory, location, timeout));

    /// <summary>Returns whether the player has enough diamonds and agrees to spend them. If some are missing, opens the same popup as for coins.</summary>
    /// <param name="isSpeedup">Whether the player pays to end the wait until <paramref name="timeout"/>, if there is one, so that the price falls.</param>
    /// <inheritdoc cref="ConfirmSpend"/>
    public static async Task<bool> EnsureEnoughCash(
        int cash, bool withInventory, LocationType? location,
        Timestamp timeout = default, bool isSpeedup = true, SpeedupType speedupType = SpeedupType.Default) =>
        await NotEnoughResourcesPopup.Show(new([ItemStack.Cash(cash)], withInventory, location, timeout))
            && await ConfirmCashSpend(cash, timeout, isSpeedup, speedupType);

    /// <summary>Asks the player before diamonds are spent, unless the player has turned this off. Returns whether the diamonds may be spent.</summary>
    /// <inheritdoc cref="EnsureEnoughCash"/>
    public static async Task<bool> ConfirmCashSpend(
        int cash, Timestamp timeout = default, bool isSpeedup = true, SpeedupType speedupType = SpeedupType.Default)
    {
        bool mustAsk = Status.InstanceReadonly.cashSpendConfirm && cash > 0;
        var question = new ApprovePurchaseScreen.CashSpendData(cash, timeout, isSpeedup, speedupType);
        return !mustAsk || await ScreenController.Screen<ApprovePurchaseScreen>().Show(question).WaitForResult<ApprovePurchaseScreen, bool>();
    }

    static int Sum(ItemStack[] cost, CurrencyType currency) =>
        WalletMath.Saturate(cost.Where(stack => stack.IsCurrency(currency)).Sum(stack => (long)stack.amount));
}
