using Corvane.Gui;
using Corvane.Gui.Spending;

namespace Corvane.Spending;

// Checks whether the player has enough coins or diamonds, and agrees to spend diamonds.
public static partial class UserGlobal
{
    /// <summary>Returns whether the player has enough diamonds and agrees to spend them. If some are missing, a popup shows the way to the bank.</summary>
    /// <param name="withInventory">True to compare the amount with what the player has. False if it is only the part of a price that the player lacks.</param>
    /// <param name="location">Where the player is, for analytics. Null if that is unknown.</param>
    /// <param name="timeout">The time from which paying is pointless, for example because a recipe is ready anyway. Open questions close then.</param>
    /// <param name="isSpeedup">Whether the player pays to end the wait until <paramref name="timeout"/>. Has no effect without a timeout.</param>
    /// <param name="speedupType">The price table for ending that wait.</param>
    public static async Task<bool> EnsureEnoughCash(
        int cash, bool withInventory, LocationType? location,
        Timestamp timeout = default, bool isSpeedup = true, SpeedupType speedupType = SpeedupType.Default) =>
        await NotEnoughResourcesPopup.Show(new([ItemStack.Cash(cash)], withInventory, location, timeout))
        && await ConfirmCashSpend(cash, timeout, isSpeedup, speedupType);

    /// <summary>Asks before diamonds are spent, if the player has turned this on in the settings. Returns whether the diamonds may be spent.</summary>
    /// <inheritdoc cref="EnsureEnoughCash"/>
    public static async Task<bool> ConfirmCashSpend(int cash, Timestamp timeout = default, bool isSpeedup = true, SpeedupType speedupType = SpeedupType.Default)
    {
        if (!Status.InstanceReadonly.cashSpendConfirm || cash <= 0)
            return true;
        var question = new ApprovePurchaseScreen.CashSpendData(cash, timeout, isSpeedup && !timeout.IsNull, speedupType);
        return await ScreenController.Screen<ApprovePurchaseScreen>().Show(question).WaitForResult<ApprovePurchaseScreen, bool>();
    }

    /// <summary>Returns whether the player has enough coins. If not, a popup shows the way to the bank. Doesn't ask before coins are spent.</summary>
    /// <inheritdoc cref="EnsureEnoughCash"/>
    public static Task<bool> EnsureEnoughMoney(int money, bool withInventory, LocationType? location, Timestamp timeout = default) =>
        NotEnoughResourcesPopup.Show(new([ItemStack.Money(money)], withInventory, location, timeout));
}
