using Corvane.Gui;
using Corvane.Gui.Services;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.World;

namespace Corvane.Services;

/// <summary>Shows the result of a purchase, and asks the player whether to cancel it if the store doesn't answer.</summary>
static class PurchaseScreens
{
    /// <summary>The time after which the player can cancel a purchase if the store doesn't answer, in seconds.</summary>
    const float StoreTimeout = 20;

    static readonly Lkey Delivered = "Your purchase is here";

    /// <summary>Locks all screens until the purchase has ended. If the store doesn't answer in time, asks the player whether to cancel the purchase.</summary>
    public static async Task WaitForStore(Purchase purchase, Action cancel)
    {
        var run = GameRun.Current;
        purchase.LockScreens();
        while (true)
        {
            await StoreTimeout;
            // The purchase unlocks the screens when it ends. After a payment, that is when the server has checked it.
            if (!CanCancel())
                return;
            // The player may be about to confirm the payment in a message box.
            if (MobileNative.IsAsking)
                continue;
            purchase.UnlockScreens();
            bool wantsToCancel = await ScreenController.Screen<ApprovePurchaseCancelScreen>().Show().WaitForResult<ApprovePurchaseCancelScreen, bool>();
            // The store may have answered during the question.
            if (wantsToCancel && CanCancel())
                cancel();
            if (run.IsOver || purchase.IsDecided)
                return;
            purchase.LockScreens();
        }

        bool CanCancel() => !run.IsOver && !purchase.IsDecided && !purchase.IsPaid;
    }

    /// <summary>Closes the question whether to cancel the purchase, because the store has answered.</summary>
    public static void CloseQuestion() => ScreenController.Instance.PopScreen<ApprovePurchaseCancelScreen>().Forget();

    /// <summary>Shows the result of a purchase, and closes the screen that has sold the product.</summary>
    /// <param name="result">The result. If it is null, the purchase was cancelled or declined, and nothing is shown.</param>
    public static async Task ShowResult(PurchaseResult? result, IAPData data)
    {
        if (result == null)
            return;
        // This must run even after an error, because the purchase counts as unfinished until the player has seen its result.
        using var end = new Finally(result.SetPresented);
        data.screen?.CloseWithResult(result);
        if (result.error is { } error)
        {
            await MessageBoxPopup.ShowOk(error);
            data.onFail?.Invoke(result);
            return;
        }
        data.onSuccess?.Invoke(result);
        if (result.DeliveredEarlier is { } product)
            await MessageBoxPopup.ShowOk(product, title: Delivered);
        else if (data.showRewardWindow)
            await (data.showRewards ?? ShowRewards)(result.rewards);
    }

    /// <summary>Shows the rewards of a purchase. When the player has closed the screen, they fly to their counters.</summary>
    public static async Task ShowRewards(IReadOnlyList<ItemStack> rewards)
    {
        if (rewards.Count == 0)
            return;
        // The counters leave out the rewards until they have arrived.
        using (new FakeStack([.. rewards]).Fly())
            await ScreenController.Screen<SuccessBuyScreen>().Show<SuccessBuyScreen, IEnumerable<ItemStack>>(rewards).WaitForClose();
        if (WorldController.Instance is not { } world)
            return;
        DropSystem.Drop(rewards, world.CameraController.WorldFocus);
        await DropSystem.GetDropTime(rewards.Count);
    }
}
