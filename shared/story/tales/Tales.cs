namespace Corvane.Modules;

/// <summary>The player's tales: the progress of the running tale, and a list of the completed ones.</summary>
/// <remarks>
/// Only one tale runs at a time. Its actions become available one after another. The player receives the rewards for completed
/// actions later, when a screen can show them and sends <see cref="UpdateActions"/>.
/// Most actions are paid ("default") ones. Timed actions ("timepress") bring further rewards, but expire at a deadline. Players who have missed too many
/// of them get a last chance near the end of the tale: a timed action that they can repeat until they have enough for the last chest.
/// </remarks>
[ModuleVersion(1)]
public sealed partial class Tales : Module<Tales>, IModuleValidate
{
    /// <summary>The progress of the running tale, or null if no tale is running.</summary>
    public TaleProgress? progress { get; internal set; }

    /// <summary>The tales that were completed or skipped, the oldest first.</summary>
    public List<TaleData> completed { get; internal set; } = [];

    public bool HasCompletedAnyTale => completed.Count > 0;

    public bool LastDefaultActionLeft => progress is { LastDefaultActionLeft: true };

    public bool CanStartLastChance => progress is { CanStartLastChance: true };

    public bool LastChanceActive => progress?.LastChanceActionProgress is { Completed: false, CanExpireNow: false };

    public bool HasActiveTimepressActions => ActiveTimepressActions.Any();

    /// <inheritdoc cref="TaleProgress.ActiveTimepressActions"/>
    public IEnumerable<TaleActionProgress> ActiveTimepressActions => progress?.ActiveTimepressActions ?? [];

    public bool CanClaimAnyReward => progress is { } tale
        && (tale.GetProgressReward() is not null || tale.actions.Values.Any(record => record.CanClaimReward));

    /// <summary>Whether <see cref="UpdateActions"/> may change something.</summary>
    public bool CanUpdateActions => CanClaimAnyReward || CanStartLastChance || progress is { } tale
        && tale.actions.Values.Any(record => record.CanSetExpiration || record.CanSetIgnoreExtraTime || record.CanExpireNow);

    public TaleState GetState(TaleData tale) =>
        completed.Contains(tale) ? TaleState.Completed
        : tale.Equals(progress?.id) ? TaleState.Active
        : TaleState.NotStarted;

    public TaleState GetState(TaleActionData action)
    {
        if (completed.Contains(action.owner))
            return TaleState.Completed;
        return GetProgress(action) switch
        {
            null => TaleState.NotStarted,
            { Completed: true } => TaleState.Completed,
            _ => TaleState.Active,
        };
    }

    public bool IsActive(TaleData tale) => GetState(tale) == TaleState.Active;

    public bool IsActive(TaleActionData action) => GetState(action) == TaleState.Active;

    public bool IsComplete(TaleData tale) => GetState(tale) == TaleState.Completed;

    public bool IsComplete(TaleActionData action) => GetState(action) == TaleState.Completed;

    /// <summary>Returns the progress of an action, or null if the action was never available or its tale isn't running.</summary>
    public TaleActionProgress? GetProgress(TaleActionData action) => IsActive(action.owner) ? progress!.actions[action.fileId] : null;

    /// <summary>Returns whether an action is available and the player has collected the rewards of all its completed parents.</summary>
    public bool IsActiveAndParentsRewarded(TaleActionData action) =>
        IsActive(action) && action.ParentActions.All(parent => GetProgress(parent) is { Rewarded: true } or { Expired: true });

    /// <summary>Returns whether the player can complete an action now, and has enough items for it.</summary>
    /// <param name="action">The action.</param>
    /// <param name="checkRewarded">Whether the rewards of the parent actions must be collected first.</param>
    public bool CanCompleteAction(TaleActionData action, bool checkRewarded)
    {
        bool isAvailable = checkRewarded ? IsActiveAndParentsRewarded(action) : IsActive(action);
        if (!isAvailable || !action.GetRequirement().Satisfied())
            return false;
        var record = GetProgress(action)!;
        // Each timed action gets extra time after its deadline, so only the end of the extra time counts.
        bool isTimeUp = record.ExtraTime && record.finishTime.Passed;
        if (record.IsTimepressing && (!record.Started || isTimeUp))
            return false;
        return record.Cost is { } cost && Inventory.InstanceReadonly.Enough(cost);
    }

    public bool CanClaimReward(TaleActionData action) => GetProgress(action) is { CanClaimReward: true };

    /// <summary>Returns the lowest amount of an item that an available timed action costs, or an empty stack if none costs it.</summary>
    public ItemStack GetMinCostWithItem(ItemId itemId) => ActiveTimepressActions
        .Select(action => action.cost?.FirstOrDefault(stack => stack.itemId == itemId) ?? ItemStack.None)
        .Where(stack => stack.exists)
        .OrderBy(stack => stack.amount)
        .FirstOrDefault();

    /// <summary>Returns the items that an order gives for the running tale, in addition to its own reward.</summary>
    public ItemStack GetReward(Order order) => progress is not null && Tutorial.InstanceReadonly.IsFinished(TutorialId.TalesOpenTutorial)
        ? progress.GetOrderReward(order.award.FirstOrDefault(stack => stack.stackType == StackType.Experience).amount)
        : ItemStack.None;

    /// <summary>Marks a tale as completed, unless the player has started it.</summary>
    public void SkipTale(TaleData tale)
    {
        if (GetState(tale) == TaleState.NotStarted)
            completed.Add(tale);
    }

    /// <summary>Ends the running tale. The player receives the chests that are still due, and loses the items that counted the tale's progress.</summary>
    public void CompleteTale(TransactionInfo info)
    {
        if (progress is not { } tale)
            return;
        tale.ClaimActionRewards();
        tale.ClaimRewards(new(TransactionSource.TaleProgress, tale.id.itemId), openChest: false);
        Inventory.Instance.SpendAll(ItemStack.SpecialItem(tale.id.rewardItem!, 1), info);
        completed.Add(tale.id);
        progress = null;
    }

    /// <summary>Completes actions without their costs. Used by developers.</summary>
    public void ForceCompleteTaleAction(List<TaleActionData> actions)
    {
        if (progress is not { } tale)
            return;
        TransactionInfo info = TransactionSource.Cheat;
        foreach (var action in actions)
        {
            if (tale.IsFinished(action))
                continue;
            var flags = TaleActionProgress.Flags.CompletedAndRewarded;
            if (action is TimepressTaleActionData)
                flags |= TaleActionProgress.Flags.Started;
            tale.actions[action.fileId] = new() { actionData = action, flags = flags };
            Inventory.Instance.Award([action.Reward, .. action.extraReward], checkStorage: false, info);
            tale.UnlockChildren(action);
        }
        tale.ClaimRewards(info, openChest: true);
        if (tale.CanComplete)
            CompleteTale(info);
    }

    public override void Deserialize(SerializeMode mode)
    {
        completed ??= [];
        completed.RemoveAll(tale => tale is null);
        // A tale that no longer exists, or that is already completed, would prevent all others from starting.
        if (progress is { id: null or { costItem: null } or { rewardItem: null } } || progress is { } tale && completed.Contains(tale.id))
            progress = null;
        progress?.Repair();
    }
}
