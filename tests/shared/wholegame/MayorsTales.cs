using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>The mayor hears every tale, says yes to its questions and takes what it gives.</summary>
sealed class MayorsTales
{
    static Tales Tales => Tales.InstanceReadonly;

    /// <summary>What the tasks with a deadline ask for.</summary>
    public static IEnumerable<ItemStack> Required => Tales.ActiveTimepressActions.Where(action => action.Started).SelectMany(action => action.cost ?? []);

    /// <summary>What a task with a deadline waits for is given to nobody else.</summary>
    public static bool CanSpare(IEnumerable<ItemStack> goods)
    {
        var kept = Required.ToLookup(stack => stack.itemId, stack => stack.amount);
        return goods.All(stack => !kept.Contains(stack.itemId) || Inventory.InstanceReadonly.Count(stack) - stack.amount >= kept[stack.itemId].Sum());
    }

    public RequestBase? PlayTale()
    {
        if (Tales.progress is not { } tale)
            return TaleData.AllEnabled.Except(TestTales.All).OfType<TaleData>().FirstOrDefault(next => Tales.GetState(next) == TaleState.NotStarted && next.GetRequirement() == null) is { } begun ? new Tales.StartTale { id = begun } : null;
        if (Tales.CanUpdateActions)
            return new Tales.UpdateActions { expireActions = true };
        if (tale.ActiveTimepressActions.FirstOrDefault(action => !action.Started && Tales.IsActiveAndParentsRewarded(action.actionData)) is { actionData: TimepressTaleActionData timed })
            return new Tales.StartTimepressAction { action = timed };
        // The last task ends it all, so it waits for those that still bring letters.
        bool waits = tale.LastDefaultActionLeft && !tale.ReceivedLastReward && Tales.HasActiveTimepressActions;
        var action = tale.id.Actions.FirstOrDefault(action => !(waits && action is DefaultTaleActionData) && Tales.CanCompleteAction(action, checkRewarded: true));
        return action == null ? null : new Tales.CompleteTaleAction
        {
            action = action,
            choiceResult = action is DefaultTaleActionData { choiceEnabled: true, choiceData.cost: var price } paid && Inventory.InstanceReadonly.Enough([paid.Cost, .. price], checkForDuplicates: true),
        };
    }
}
