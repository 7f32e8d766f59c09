namespace Corvane.Modules;

/// <summary>The tales: which one is told, what the player has done for it, and which are told already.</summary>
/// <remarks>
/// One tale is told at a time. Its actions open one after another. Whatever is done is rewarded by <see cref="UpdateActions"/>,
/// which a screen sends when it can show that, so nothing is lost while nobody looks.
/// </remarks>
[ModuleVersion(1)]
public sealed partial class Tales : Module<Tales>, IModuleValidate
{
    /// <summary>None between tales.</summary>
    public TaleProgress? progress { get; internal set; }

    /// <summary>In the order in which they were told or skipped.</summary>
    public List<TaleData> completed { get; internal set; } = [];

    public bool HasCompletedAnyTale => completed.Count > 0;

    /// <inheritdoc cref="TaleProgress.LastDefaultActionLeft"/>
    public bool LastDefaultActionLeft => progress is { LastDefaultActionLeft: true };

    /// <inheritdoc cref="TaleProgress.CanStartLastChance"/>
    public bool CanStartLastChance => progress is { CanStartLastChance: true };

    public bool LastChanceActive => progress?.LastChanceActionProgress is { Completed: false, CanExpireNow: false };

    public bool HasActiveTimepressActions => ActiveTimepressActions.Any();

    /// <inheritdoc cref="TaleProgress.ActiveTimepressActions"/>
    public IEnumerable<TaleActionProgress> ActiveTimepressActions => progress?.ActiveTimepressActions ?? [];

    public bool CanClaimAnyReward => progress is { } tale
        && (tale.GetProgressReward() is not null || tale.actions.Values.Any(record => record.CanClaimReward));

    /// <summary><see cref="UpdateActions"/> would change something.</summary>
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

    /// <summary>None for an action that never opened, and for those of other tales.</summary>
    public TaleActionProgress? GetProgress(TaleActionData action) => IsActive(action.owner) ? progress!.actions[action.fileId] : null;

    /// <summary>The action waits for the player, who has got all rewards on the way to it. A missed action has none to give.</summary>
    public bool IsActiveAndParentsRewarded(TaleActionData action) =>
        IsActive(action) && action.ParentActions.All(parent => GetProgress(parent) is { Rewarded: true } or { Expired: true });

    /// <summary>The player may do the action now, and has what it costs.</summary>
    public bool CanCompleteAction(TaleActionData action, bool checkRewarded)
    {
        if (!(checkRewarded ? IsActiveAndParentsRewarded(action) : IsActive(action)) || action.GetRequirement() is not null)
            return false;
        var record = GetProgress(action)!;
        if (record.IsTimepressing && (!record.Started || record.ExtraTime && record.finishTime.Passed))
            return false;
        return record.Cost is { } cost && Inventory.InstanceReadonly.Enough(cost);
    }

    public bool CanClaimReward(TaleActionData action) => GetProgress(action) is { CanClaimReward: true };

    /// <summary>The least of that item that a timed action asks for; nothing when none does.</summary>
    public ItemStack GetMinCostWithItem(ItemId itemId) => ActiveTimepressActions
        .Select(action => action.cost?.FirstOrDefault(stack => stack.itemId == itemId) ?? ItemStack.None)
        .Where(stack => stack.exists)
        .OrderBy(stack => stack.amount)
        .FirstOrDefault();

    /// <summary>What an order brings for the tale besides its own reward; nothing when the tale needs no more.</summary>
    public ItemStack GetReward(Order order) => progress is not null && Tutorial.InstanceReadonly.IsFinished(TutorialId.TalesOpenTutorial)
        ? progress.GetOrderReward(order.award.FirstOrDefault(stack => stack.stackType == StackType.Experience).amount)
        : ItemStack.None;

    /// <summary>Counts a tale as told that the player hasn't begun.</summary>
    public void SkipTale(TaleData tale)
    {
        if (GetState(tale) == TaleState.NotStarted)
            completed.Add(tale);
    }

    /// <summary>Ends the running tale, gives what is still due and takes its reward item back.</summary>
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

    /// <summary>For developers: does those actions at once.</summary>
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
        // The content no longer tells it, or it is told already. No other tale could begin.
        if (progress is { id: null or { costItem: null } or { rewardItem: null } } || progress is { } tale && completed.Contains(tale.id))
            progress = null;
        progress?.Repair();
    }
}
