using Corvane.Gui;
using Corvane.Gui.Services;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.World;

namespace Corvane.Services;

/// <summary>What the player sees of a purchase: that the store takes its time, and how it ended.</summary>
static class PurchaseScreens
{
    /// <summary>Seconds that a silent store may keep the player from everything else.</summary>
    const float Patience = 20;

    static readonly Lkey Delivered = "Your purchase is here";

    /// <summary>Nothing else can be done until the store has answered. Those that stay silent let the player give up.</summary>
    /// <returns>Whether they did.</returns>
    public static async Task<bool> WaitForStore(Purchase purchase)
    {
        var run = GameRun.Current;
        while (true)
        {
            purchase.Screens = ScreenController.LockScreen();
            do
                await Patience;
            while (MobileNative.IsAsking);
            if (run.IsOver || purchase.IsDecided || purchase.IsPaid)
                return false;
            purchase.Screens.Dispose();
            bool givesUp = await ScreenController.Screen<ApprovePurchaseCancelScreen>().Show().WaitForResult<ApprovePurchaseCancelScreen, bool>();
            if (run.IsOver || purchase.IsDecided)
                return false;
            if (givesUp && !purchase.IsPaid)
                return true;
        }
    }

    /// <summary>The store has answered after all.</summary>
    public static void CloseQuestion() => ScreenController.Instance.PopScreen<ApprovePurchaseCancelScreen>().Forget();

    /// <param name="result">How it ended; null when the player has changed their mind, which changes nothing.</param>
    /// <param name="data">What was ordered.</param>
    public static async Task ShowResult(PurchaseResult? result, IAPData data)
    {
        if (result == null)
            return;
        try
        {
            data.screen?.CloseWithResult(result);
            if (result.error is { } error)
            {
                await MessageBoxPopup.ShowOk(error);
                data.onFail?.Invoke(result);
                return;
            }
            data.onSuccess?.Invoke(result);
            if (result.News is { } news)
                await MessageBoxPopup.ShowOk(news, title: Delivered);
            else if (data.showRewardWindow)
                await (data.showRewards ?? ShowRewards)(result.rewards);
        }
        finally
        {
            result.SetPresented();
        }
    }

    /// <summary>Then it all flies to its counters.</summary>
    public static async Task ShowRewards(IReadOnlyList<ItemStack> rewards)
    {
        if (rewards.Count == 0)
            return;
        // Counters rise when it arrives there, not before.
        using (new FakeStack([.. rewards]).Fly())
            await ScreenController.Screen<SuccessBuyScreen>().Show<SuccessBuyScreen, IEnumerable<ItemStack>>(rewards).WaitForClose();
        if (WorldController.Instance is not { } world)
            return;
        DropSystem.Drop(rewards, world.CameraController.WorldFocus);
        await DropSystem.GetDropTime(rewards.Count);
    }
}
