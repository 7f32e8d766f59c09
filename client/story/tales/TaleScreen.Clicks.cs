using Corvane.Shell;
using Corvane.Spending;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Story;

// What happens when the player clicks a button on a card.
// Timed actions whose time is over expire when the screen opens or closes, but not when one of these clicks closes it. Instead, _expireState
// (TaleScreen.Actions.cs) keeps them until the screen opens again (OnOpen), or until it closes after that (DontExpire).
public sealed partial class TaleScreen
{
    /// <summary>Completes an action if the player has enough items for it. Otherwise, offers the missing ones.</summary>
    /// <param name="buyItems">Whether the player has clicked the button that buys the missing items. Only timed actions have it.</param>
    public Task CompleteAction(TaleActionData action, bool buyItems) => DoOnceLanded(() => CompleteActionInternal(action, buyItems));

    /// <summary>Closes the screen and starts a timed action that the player has accepted.</summary>
    public Task StartTimepressAction(TimepressTaleActionData action) => DoOnceLanded(() =>
    {
        // Otherwise, the accepted action itself could expire, if it is in its extra time.
        _expireState = ExpireState.DontExpire;
        base.Close();
        GameSceneTales.Get()?.StartTimepressAction(action).Forget();
    });

    /// <summary>Takes the player to the building or district that an action requires, which closes the screen.</summary>
    public Task ShowNeedCityItem(DefaultTaleActionData action) => DoOnceLanded(() =>
    {
        if (action.needCitySlot == SceneId.None && action.needDistrict <= 0)
            return;
        _expireState = ExpireState.OnOpen;
        if (action.needCitySlot != SceneId.None)
            ShowEntityTutorial.Start(action.needCitySlot).Forget();
        else
            BuyDistrictTutorial.StartTutorialUnlockNextDistrict().Forget();
    });

    /// <summary>Handles a click after all flying rewards have arrived. Until it is handled, ignores other clicks and opens no screens automatically.</summary>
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

    /// <inheritdoc cref="DoOnceLanded(Func{Task})"/>
    Task DoOnceLanded(Action action) => DoOnceLanded(() =>
    {
        action();
        return Task.CompletedTask;
    });

    async Task CompleteActionInternal(TaleActionData action, bool buyItems)
    {
        if (GameSceneTales.Get() is not { } tales || Module.GetProgress(action) is not { Completed: false, Cost: { } cost })
            return;
        if (action is TimepressTaleActionData timed)
            await CompleteTimedAction(tales, timed, cost, buyItems);
        else
            await CompleteDefaultAction(tales, action, cost);
    }

    /// <summary>Closes the screen, then completes the action. Asks first if that ends the tale while timed actions could still bring letters.</summary>
    async Task CompleteDefaultAction(GameSceneTales tales, TaleActionData action, ItemStack[] cost)
    {
        bool endsTaleEarly = Module is { LastDefaultActionLeft: true, HasActiveTimepressActions: true } && !tales.EnoughtRewards;
        if (endsTaleEarly && !await ScreenController.Screen<TaleEndScreen>().Show().WaitForResult<TaleEndScreen, bool>())
            return;
        _expireState = ExpireState.OnOpen;
        // From here on, the player sees the world: first the offer of missing items, if there are any, then the action's scenario.
        await ScreenController.Instance.PopScreen(this);
        if (!await UserGlobal.EnsureEnough(cost, LocationType.Tale))
            return;
        cost.PlaySpendResources();
        await tales.CompleteAction(action);
    }

    /// <summary>Completes a timed action. This closes the screen, unless it is the last-chance action, which can be repeated.</summary>
    async Task CompleteTimedAction(GameSceneTales tales, TimepressTaleActionData action, ItemStack[] cost, bool buyItems)
    {
        if (buyItems && GetActionView(action) is { State: TimepressActionViewState card } && !await card.BuyMissing(cost))
            return;
        if (!await UserGlobal.EnsureEnough(cost, LocationType.Tale))
            return;
        cost.PlaySpendResources();
        _expireState = ExpireState.DontExpire;
        bool staysOpen = action is LastChanceTaleActionData;
        if (!staysOpen)
            await ScreenController.Instance.PopScreen(this);
        await tales.CompleteAction(action);
        if (!staysOpen || IsGone)
            return;
        GetActionView(action)?.UpdateView();
        TryUpdateActions().Forget();
    }
}
