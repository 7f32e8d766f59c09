using Corvane.Gui.Shell;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

// Shows what the player has dug up.
// A dig has three phases: the request, during which the field is locked, the animation of the shovel, and the result.
public sealed partial class GoldDiggerMainScreen
{
    /// <summary>Whether all phases of all digs have ended.</summary>
    bool IsDiggingOver => !Field.Locked && !Field.DiggingInProgress && !Field.NeedShowMainRewardScreen;

    /// <summary>Shows the main reward if the player has dug it up, then updates the rewards panel, and at last starts a tutorial if one is due.</summary>
    /// <param name="canGoOn">Whether the player can start the next field.</param>
    public async Task ShowReceivedRewards(Promotions.GoldDiggerOpenFieldCellResponse response, bool canGoOn)
    {
        if (response.rewards.Length == 0)
            return;
        if (response.isMainReward)
        {
            await ShowMainReward(response.rewards);
            if (!_promo.IsOpen)
                return;
            GoldDiggerEventTutorial.StartMainRewardTutorial(_promo.Data, this).Forget();
        }
        else
            await TryOpenMainRewardScreen();
        if (IsDestroyed)
            return;
        UpdateRewardsView();
        if (canGoOn)
            // The button for the next field appears only now, after the reward that has completed this field.
            UpdateView(redraw: false);
        TryStartScoopTutorial().Forget();
    }

    /// <summary>Starts the tutorial about shovels if the player has none left, as soon as all finds were shown and the player can dig again.</summary>
    /// <remarks>The tutorial closes all screens that open above this one, so it must not start earlier.</remarks>
    public async Task TryStartScoopTutorial()
    {
        // The field is also locked while the shop for shovels is open.
        while (!IsDestroyed && (!IsDiggingOver || TutorialSystem.IsActiveOrPending(TutorialId.GoldDiggerMainReward)))
            await 0f;
        // At the end of the event, leftover shovels are converted. The player then has none, but doesn't need any either.
        if (IsInFront && _promo.IsOpen && !Inventory.InstanceReadonly.Enough(_promo.Data.eventCurrencyCost))
            GoldDiggerEventTutorial.StartScoopTutorial(_promo.Data, this).Forget();
    }

    /// <summary>Shows a main reward that the player got automatically with its last key. Completes when the player has closed it.</summary>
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
