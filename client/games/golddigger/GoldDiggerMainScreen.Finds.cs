using Corvane.Gui.Shell;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

// Shows what the player has dug up, and starts the tutorials about it. The player can dig in several cells at once, so these methods can overlap.
public sealed partial class GoldDiggerMainScreen
{
    /// <summary>Whether the player can't dig at the moment, or must still see something that was dug up.</summary>
    bool IsBusy => Field.Locked || Field.DiggingInProgress || Field.NeedShowMainRewardScreen
        || TutorialSystem.IsActiveOrPending(TutorialId.GoldDiggerMainReward);

    /// <summary>Shows the rewards of a dig whose animation has ended. Then starts the tutorial about shovels if it is due.</summary>
    /// <param name="canGoOn">Whether the player could start the next field right after this dig.</param>
    public async Task ShowReceivedRewards(Promotions.GoldDiggerOpenFieldCellResponse response, bool canGoOn)
    {
        if (response.rewards.Length == 0)
            return;
        if (response.isMainReward)
        {
            await ShowMainReward(response.rewards);
            // If the event has ended in the meantime, its results come next.
            if (!_promo.IsOpen)
                return;
            GoldDiggerEventTutorial.StartMainRewardTutorial(_promo.Data, this).Forget();
        }
        else
            await TryOpenMainRewardScreen();
        if (IsDestroyed)
            return;
        // If only a later dig has unlocked the next field, the button for it must not appear before the reward of that dig.
        if (canGoOn)
            UpdateNextFieldButton();
        UpdateRewardsView();
        TryStartScoopTutorial().Forget();
    }

    /// <summary>Waits until the player can dig again. Then starts the tutorial about shovels if the player has none left.</summary>
    public async Task TryStartScoopTutorial()
    {
        // The tutorial closes all screens that open above this one, such as the main reward, so it must not start earlier.
        await Await.While(() => !IsDestroyed && IsBusy);
        // At the end of the event, leftover shovels are converted. The player then has none, but doesn't need any either.
        if (IsInFront && _promo.IsOpen && !Inventory.InstanceReadonly.Enough(_promo.Data.eventCurrencyCost))
            GoldDiggerEventTutorial.StartScoopTutorial(_promo.Data, this).Forget();
    }

    /// <summary>Shows a main reward that the player got automatically with the last key, until the player closes it.</summary>
    async Task ShowMainReward(ItemStack[] rewards)
    {
        AwardsScreen awards;
        using (ScreenController.LockScreen())
        {
            await Field.DropDiggingRewards();
            awards = await _promo.HandOver(rewards);
        }
        await awards;
    }

    /// <summary>Lets the player choose a main reward, if there are enough keys for one. Does nothing if the event gives main rewards automatically.</summary>
    async Task TryOpenMainRewardScreen()
    {
        if (_promo.Data.mainReward.AutoCollect || !_promo.IsOpen || !Progress.CanGetMainReward)
            return;
        MainRewardScreen choice;
        using (ScreenController.LockScreen())
            choice = await ScreenController.Screen<MainRewardScreen>().Show(_promo);
        await choice;
        if (!IsDestroyed)
            UpdateView(redraw: false);
    }
}
