using Corvane.Events;
using Corvane.Services;

namespace Corvane.Gui.Games;

// Closes this screen, or opens others above it. The player can leave while digging: the animations then end early.
// Only a main reward that was dug up must be shown first. Until then, the player stays.
public sealed partial class GoldDiggerMainScreen
{
    /// <summary>Whether this screen is the top one and stays open.</summary>
    bool IsInFront => active && !IsLeaving && !IsDestroyed;

    public override void Close() => LeaveFieldFor(() =>
    {
        // At the end of the event, the screen is locked, and closes by itself after the results.
        if (!Locked)
            base.Close();
    }).Forget();

    /// <summary>Opens the screen where the player can get shovels.</summary>
    /// <returns>What the player has bought there. Null if it was nothing, or if the player must stay.</returns>
    public async Task<PurchaseResult?> TryOpenShovelsScreen()
    {
        bool canLeave = await EndDigging();
        if (!canLeave)
            return null;
        return await ScreenController.Screen<GoldDiggerShovelsScreen>().Show(_promo).WaitForResult<GoldDiggerShovelsScreen, PurchaseResult?>();
    }

    void ShowShop() => LeaveFieldFor(() => ScreenController.Screen<GoldDiggerShopScreen>().Show(_promo).Forget()).Forget();

    void ShowTips() => LeaveFieldFor(_promo.ShowTipsScreen).Forget();

    async Task LeaveFieldFor(Action leave)
    {
        bool canLeave = await EndDigging();
        if (canLeave)
            leave();
    }

    /// <summary>Ends all digging animations early.</summary>
    /// <returns>Whether the player can leave. False if a main reward must be shown first, or if the screen is closing.</returns>
    async Task<bool> EndDigging()
    {
        // The player may see the main reward and close it during this wait. The screen then stays open, too, because a tutorial explains the reward.
        bool hasMainReward = Field.NeedShowMainRewardScreen;
        await Field.DropDiggingRewards();
        return !hasMainReward && !Field.NeedShowMainRewardScreen && IsInFront;
    }

    /// <summary>Shows the results of the event, then closes this screen. Called when the event's time is up.</summary>
    async Task ShowEnd()
    {
        using (Lock())
        {
            bool isOpen = await PromoEnd.Uncover(this);
            if (!isOpen)
                return;
            await Field.DropDiggingRewards();
            // If the player has just dug up a main reward, it is shown before the results of the event.
            while (Field.NeedShowMainRewardScreen && !IsDestroyed)
                await 0f;
            await (_promo.CheckPromoFinish() ?? Task.CompletedTask);
        }
        if (!IsDestroyed)
            base.Close();
    }
}
