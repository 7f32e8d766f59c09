using Corvane.Gui.Shell;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

// Shows what the player has dug up, and starts the tutorials about it. The player can dig in several cells at once, so these methods can overlap.
public sealed partial class GoldDiggerMainScreen
{
    /// <summary>Shows the rewards of a dig whose animation has ended. At last, starts the tutorial about shovels if it is due.</summary>
    /// <param name="canGoOn">Whether the player could start the next field right after this dig.</param>
    public async Task ShowReceivedRewards(Promotions.GoldDiggerOpenFieldCellResponse response, bool canGoOn)
    {
        if (response.rewards.Length == 0)
            return;
        if (response.isMainReward)
            await ShowMainReward(response.rewards);
        else
            await TryOpenMainRewardScreen();
        // If the event has ended while the player was looking at the main reward, the event's results come next.
        bool isOver = response.isMainReward && !_promo.IsOpen;
        if (isOver || IsDestroyed)
            return;
        if (canGoOn)
            // Also shows the button for the next field, which must not appear before the reward that has completed this one.
            UpdateView(redraw: false);
        else
            UpdateRewardsView();
        TryStartScoopTutorial().Forget();
    }

    /// <summary>Starts the tutorial about shovels if the player has none left, as soon as all finds were shown and the player can dig again.</summary>
    /// <remarks>The tutorial closes all screens that open above this one, so it must not start earlier.</remarks>
    public async Task TryStartScoopTutorial()
    {
        // The field is also locked while the shop for shovels is open.
        await Await.While(() => !IsDestroyed && (Field.Locked || Field.DiggingInProgress || Field.NeedShowMainRewardScreen
            || TutorialSystem.IsActiveOrPending(TutorialId.GoldDiggerMainReward)));
        // At the end of the event, leftover shovels are converted. The player then has none, but doesn't need any either.
        if (IsInFront && _promo.IsOpen && !Inventory.InstanceReadonly.Enough(_promo.Data.eventCurrencyCost))
            GoldDiggerEventTutorial.StartScoopTutorial(_promo.Data, this).Forget();
    }

    /// <summary>Shows a main reward that the player got automatically with its last key, until the player closes it. A tutorial then explains it.</summary>
    async Task ShowMainReward(ItemStack[] rewards)
    {
        AwardsScreen awards;
        using (ScreenController.LockScreen())
        {
            await Field.DropDiggingRewards();
            awards = await _promo.HandOver(rewards);
        }
        await awards;
        if (_promo.IsOpen)
            GoldDiggerEventTutorial.StartMainRewardTutorial(_promo.Data, this).Forget();
    }

    /// <summary>Lets the player choose a main reward, if there are enough keys for one. Does nothing if the event gives main rewards automatically.</summary>
    async Task TryOpenMainRewardScreen()
    {
        if (_promo.Data.mainReward.AutoCollect || !_promo.IsOpen || !Progress.CanGetMainReward)
            return;
        MainRewardScreen finds;
        using (ScreenController.LockScreen())
            finds = await ScreenController.Screen<MainRewardScreen>().Show(_promo);
        await finds;
        if (IsDestroyed)
            return;
        UpdateView(redraw: false);
        if (!_promo.CanAddLife)
            // Nothing is left to dig up, so the button for more shovels disappears.
            await _shovels.Setup(_promo.CreateScreenData(autoShow: false));
    }
}
