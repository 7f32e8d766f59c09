using Corvane.Events;
using Corvane.Services;

namespace Corvane.Gui.Games;

// Closes this screen, or opens others above it. Before that, all digging animations end early. If the player has dug up a main reward, its screen
// comes first. The player's click to leave then has no other effect, because a tutorial about the reward may follow.
public sealed partial class GoldDiggerMainScreen
{
    /// <summary>Whether this screen is the top one and stays open.</summary>
    bool IsInFront => active && !IsLeaving && !IsDestroyed;

    /// <summary>Closes the screen when the digging has ended. Does nothing if the player must stay, or if <see cref="ShowEnd"/> closes it later.</summary>
    public override void Close() => LeaveFieldFor(() =>
    {
        // ShowEnd keeps the screen locked while it shows the results of the event, and then closes it.
        if (!Locked)
            base.Close();
    }).Forget();

    /// <summary>Opens the screen where the player can get shovels.</summary>
    /// <returns>The result of the purchase. If the player got nothing, it is null or has an error.</returns>
    public async Task<PurchaseResult?> TryOpenShovelsScreen()
    {
        bool canLeave = await EndDigging();
        if (!canLeave)
            return null;
        return await ScreenController.Screen<GoldDiggerShovelsScreen>().Show(_promo).WaitForResult<GoldDiggerShovelsScreen, PurchaseResult?>();
    }

    void ShowShop() => LeaveFieldFor(() => ScreenController.Screen<GoldDiggerShopScreen>().Show(_promo).Forget()).Forget();

    void ShowTips() => LeaveFieldFor(_promo.ShowTipsScreen).Forget();

    /// <summary>Ends the digging and then does what the player has clicked. Does nothing if the player must stay.</summary>
    async Task LeaveFieldFor(Action leave)
    {
        bool canLeave = await EndDigging();
        if (canLeave)
            leave();
    }

    /// <summary>Ends all digging animations early.</summary>
    /// <returns>Whether the player can leave. False if there is a main reward to show first, or if the screen is closing or covered by now.</returns>
    async Task<bool> EndDigging()
    {
        // When a dig ends, ShowReceivedRewards shows its main reward. Even if the player closes that during this wait, a tutorial about it can follow.
        bool hadMainReward = Field.NeedShowMainRewardScreen;
        await Field.DropDiggingRewards();
        return !hadMainReward && !Field.NeedShowMainRewardScreen && IsInFront;
    }

    /// <summary>Shows the results of the event, then closes this screen. Called when the event's time is up.</summary>
    async Task ShowEnd()
    {
        using (Lock())
        {
            bool isOpen = await ForcedClosing.Uncover(this);
            if (!isOpen)
                return;
            await Field.DropDiggingRewards();
            // If the player has just dug up a main reward, its screen comes before the results of the event. The lock doesn't affect that screen.
            await Await.While(() => Field.NeedShowMainRewardScreen && !IsDestroyed);
            await (_promo.CheckPromoFinish() ?? Task.CompletedTask);
        }
        if (!IsDestroyed)
            base.Close();
    }
}
