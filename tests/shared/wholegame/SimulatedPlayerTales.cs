using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Plays all tales for the <see cref="SimulatedPlayer"/> and takes their rewards. Answers questions with yes if the player can pay for it.</summary>
sealed class SimulatedPlayerTales
{
    static Tales Tales => Tales.InstanceReadonly;

    /// <summary>The items that the running timed actions of a tale ask for.</summary>
    public static IEnumerable<ItemStack> Required => Tales.ActiveTimepressActions.Where(action => action.Started).SelectMany(action => action.cost ?? []);

    /// <summary>Returns whether the player can give these items away and still has enough for the running timed actions.</summary>
    public static bool CanSpare(IEnumerable<ItemStack> goods)
    {
        var kept = Required.ToLookup(stack => stack.itemId, stack => stack.amount);
        return goods.All(stack => !kept.Contains(stack.itemId) || Inventory.InstanceReadonly.Count(stack) - stack.amount >= kept[stack.itemId].Sum());
    }

    public RequestBase? PlayTale()
    {
        if (Tales.progress is not { } tale)
            return TaleData.AllEnabled.Except(TestTales.All).OfType<TaleData>()
                .FirstOrDefault(next => Tales.GetState(next) == TaleState.NotStarted && next.GetRequirement() == null) is { } begun
                    ? new Tales.StartTale { id = begun }
                    : null;
        if (Tales.CanUpdateActions)
            return new Tales.UpdateActions { expireActions = true };
        if (tale.ActiveTimepressActions
            .FirstOrDefault(action => !action.Started && Tales.IsActiveAndParentsRewarded(action.actionData)) is { actionData: TimepressTaleActionData timed })
            return new Tales.StartTimepressAction { action = timed };
        // The last ordinary action ends the tale, so it waits until the timed actions have given their rewards.
        bool waits = tale.LastDefaultActionLeft && !tale.ReceivedLastReward && Tales.HasActiveTimepressActions;
        var action = tale.id.Actions.FirstOrDefault(action =>
            !(waits && action is DefaultTaleActionData) && Tales.CanCompleteAction(action, checkRewarded: true));
        return action == null ? null : new Tales.CompleteTaleAction
        {
            action = action,
            choiceResult = action is DefaultTaleActionData { choiceEnabled: true, choiceData.cost: var price } paid
                && Inventory.InstanceReadonly.Enough([paid.Cost, .. price], checkForDuplicates: true),
        };
    }
}
