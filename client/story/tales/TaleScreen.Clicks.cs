using Corvane.Shell;
using Corvane.Spending;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Story;

// Handles clicks on the cards and the close button. If letters are still flying to the inscription, the first click waits for them. Others are ignored.
// If the player leaves the screen for an action, KeepTimedActions comes first, so that timed actions don't expire when the screen closes.
public sealed partial class TaleScreen
{
    public override void Close()
    {
        if (OpenAnimationsDone.IsCompleted)
            base.Close();
        else
            DoOnceLanded(async () => base.Close()).Forget();
    }

    /// <summary>Completes an action if the player has enough items for it. Otherwise, offers the missing ones.</summary>
    /// <param name="buyItems">Whether the player has clicked the button that buys the missing items. Only timed actions have it.</param>
    public Task CompleteAction(TaleActionData action, bool buyItems) => DoOnceLanded(() => CompleteActionInternal(action, buyItems));

    /// <summary>Closes the screen and starts a timed action that the player has accepted.</summary>
    public Task StartTimepressAction(TimepressTaleActionData action) => DoOnceLanded(async () =>
    {
        KeepTimedActions(action);
        base.Close();
        GameSceneTales.Get()?.StartTimepressAction(action).Forget();
    });

    /// <summary>Takes the player to the building or district that an action requires, which closes the screen.</summary>
    public Task ShowNeedCityItem(DefaultTaleActionData action) => DoOnceLanded(async () =>
    {
        if (!action.HasRequirement)
            return;
        KeepTimedActions(action);
        if (action.needCitySlot != SceneId.None)
            ShowEntityTutorial.Start(action.needCitySlot).Forget();
        else
            BuyDistrictTutorial.StartTutorialUnlockNextDistrict().Forget();
    });

    /// <summary>Handles a click when all letters have arrived. Until it is handled, no screens open automatically.</summary>
    async Task DoOnceLanded(Func<Task> action)
    {
        if (Locked)
            return;
        using var quiet = AutoScreenSystem.Lock();
        using var busy = Lock();
        await OpenAnimationsDone;
        if (!IsGone)
            await action();
    }

    async Task CompleteActionInternal(TaleActionData action, bool buyItems)
    {
        if (GameSceneTales.Get() is not { } tales || Module.GetProgress(action) is not { Completed: false, Cost: { } cost })
            return;
        if (action is TimepressTaleActionData)
            await CompleteTimedAction(tales, action, cost, buyItems);
        else
            await CompleteDefaultAction(tales, action, cost);
    }

    /// <summary>Closes the screen, then completes the action. Asks first if that ends the tale while timed actions could still bring letters.</summary>
    async Task CompleteDefaultAction(GameSceneTales tales, TaleActionData action, ItemStack[] cost)
    {
        bool endsTaleEarly = Module is { LastDefaultActionLeft: true, HasActiveTimepressActions: true } && !tales.EnoughtRewards;
        bool canGoOn = !endsTaleEarly || await ScreenController.Screen<TaleEndScreen>().Show().WaitForResult<TaleEndScreen, bool>();
        if (!canGoOn)
            return;
        KeepTimedActions(action);
        // From here on, the player sees the world: first the offer of missing items, if there are any, then the action's scenario.
        await ScreenController.Instance.PopScreen(this);
        bool canPay = await PreparePayment(cost);
        if (canPay)
            await tales.CompleteAction(action);
    }

    /// <summary>Completes a timed action. This closes the screen, unless the player can repeat the action.</summary>
    async Task CompleteTimedAction(GameSceneTales tales, TaleActionData action, ItemStack[] cost, bool buyItems)
    {
        if (buyItems)
        {
            var card = (TimepressActionViewState)GetActionView(action)!.State;
            // Timed actions always cost a single kind of item.
            bool isBought = await TimedActionPurchase.Run(card, cost.Single());
            if (!isBought)
                return;
        }
        bool canPay = await PreparePayment(cost);
        if (!canPay)
            return;
        KeepTimedActions(action);
        bool canRepeat = action is LastChanceTaleActionData;
        if (!canRepeat)
            await ScreenController.Instance.PopScreen(this);
        await tales.CompleteAction(action);
        if (canRepeat && !IsGone)
            TryUpdateActions().Forget();
    }

    /// <summary>Lets the player buy missing items, and plays the sound of the payment. Returns whether the action can be completed now.</summary>
    static async Task<bool> PreparePayment(ItemStack[] cost)
    {
        bool canPay = await UserGlobal.EnsureEnough(cost, LocationType.Tale);
        if (canPay)
            cost.PlaySpendResources();
        return canPay;
    }
}
