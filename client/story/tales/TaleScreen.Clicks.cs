using Corvane.Shell;
using Corvane.Spending;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Story;

// What happens when the player clicks a button on a card. Before a click closes the screen, it sets _expireState (TaleScreen.Actions.cs), so that no other
// action expires in the meantime.
public sealed partial class TaleScreen
{
    /// <summary>Completes an action if the player has enough items for it. Otherwise, offers the missing ones.</summary>
    /// <param name="buyItems">Whether the player has already agreed to buy the missing items for diamonds.</param>
    public Task CompleteAction(TaleActionData action, bool buyItems) => DoOnceLanded(() => CompleteActionInternal(action, buyItems));

    /// <summary>Closes the screen and starts a timed action that the player has accepted.</summary>
    public Task StartTimepressAction(TimepressTaleActionData action) => DoOnceLanded(() =>
    {
        _expireState = ExpireState.DontExpire;
        base.Close();
        GameSceneTales.Get()?.StartTimepressAction(action).Forget();
    });

    /// <summary>Takes the player to the building or district that an action requires.</summary>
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
        await ScreenController.Instance.PopScreen(this);
        if (!await UserGlobal.EnsureEnough(cost, LocationType.Tale))
            return;
        cost.PlaySpendResources();
        await tales.CompleteAction(action);
    }

    /// <summary>Pays for a timed action and completes it. The screen stays open for the last-chance action, which can be repeated.</summary>
    async Task CompleteTimedAction(GameSceneTales tales, TimepressTaleActionData action, ItemStack[] cost, bool buyItems)
    {
        if (buyItems && GetActionView(action) is { State: TimepressActionViewState card } && !await card.BuyMissing(cost))
            return;
        if (!await UserGlobal.EnsureEnough(cost, LocationType.Tale))
            return;
        cost.PlaySpendResources();
        _expireState = ExpireState.DontExpire;
        bool isLastChance = action is LastChanceTaleActionData;
        if (!isLastChance)
            await ScreenController.Instance.PopScreen(this);
        await tales.CompleteAction(action);
        if (!isLastChance || IsGone)
            return;
        GetActionView(action)?.UpdateView();
        TryUpdateActions().Forget();
    }
}
