using Corvane.Gui.Shell;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

// Shows what the player has dug up, and starts the tutorials about it. The player can dig in several cells at once, so these methods can overlap.
// The player also finds keys, which pay for main rewards. Depending on the event, the last key that is needed brings a main reward automatically, or the
// player chooses one on the MainRewardScreen.
public sealed partial class GoldDiggerMainScreen
{
    /// <summary>Shows the rewards of a dig whose animation has ended. Then starts the tutorial about shovels if it is due.</summary>
    /// <param name="canStartNextField">Whether the player could already start the next field right after this dig.</param>
    public async Task ShowReceivedRewards(Promotions.GoldDiggerOpenFieldCellResponse response, bool canStartNextField)
    {
        if (response.rewards.Length == 0)
            return;
        if (response.isMainReward)
        {
            await ShowMainReward(response.rewards);
            // If the event has ended in the meantime, its results come next.
            if (IsDestroyed || !_promo.IsOpen)
                return;
            GoldDiggerEventTutorial.StartMainRewardTutorial(_promo.Data, this).Forget();
        }
        else
            await TryOpenMainRewardScreen();
        if (IsDestroyed)
            return;
        // If only a later dig has unlocked the next field, the button for it must not appear before the reward of that dig.
        if (canStartNextField)
            UpdateNextFieldButton();
        UpdateRewardsView();
        TryStartScoopTutorial().Forget();
    }

    /// <summary>Waits until the player can dig again. Then starts the tutorial about shovels if the player has none left.</summary>
    public async Task TryStartScoopTutorial()
    {
        // The tutorial closes all screens that open above this one, such as the main reward, so it must not start earlier.
        await Await.While(() => !IsDestroyed && (Field.IsBusy || TutorialSystem.IsActiveOrPending(TutorialId.GoldDiggerMainReward)));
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

    /// <summary>Lets the player choose a main reward, if the event allows that and the player has enough keys.</summary>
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
