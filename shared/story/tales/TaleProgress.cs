using Corvane.Modules;

namespace Corvane;

/// <summary>The player's way through the tale that is told.</summary>
[SharedSerializable]
public sealed class TaleProgress
{
    public TaleData id { get; internal set; } = null!;

    /// <summary>So many of the tale's progress rewards were given.</summary>
    public int rewards { get; internal set; }

    /// <summary>However often the player does the last-chance action, its time ends then.</summary>
    [Deadline] public Timestamp lastChanceFinishTime { get; internal set; }

    /// <summary>All that are open, and all that were.</summary>
    public FileIdCollection<TaleActionProgress> actions { get; internal set; } = new();

    /// <summary>The wallet counts the progress.</summary>
    public int CurrentRewardAmount => Inventory.InstanceReadonly.Count(ItemStack.SpecialItem(id.rewardItem!, 1));

    /// <summary>And what it gets for all that is done, as soon as the player looks.</summary>
    public int EarnedRewardAmount => CurrentRewardAmount + actions.Values.Where(action => action.CanClaimReward).Sum(action => action.RewardAmount);

    /// <summary>The player gets it without doing more than must be done.</summary>
    public bool IsLastRewardSure => ReceivedLastReward || SureRewardAmount >= id.TotalRewardAmount;

    int SureRewardAmount => EarnedRewardAmount + PaidActionsLeft.Sum(action => action.RewardAmount);

    public bool ReceivedLastReward => rewards >= id.rewards.Length;

    /// <summary>Every paid action is done.</summary>
    public bool CanComplete => !PaidActionsLeft.Any();

    public bool LastDefaultActionLeft => PaidActionsLeft.Count() == 1;

    public TaleActionProgress? LastChanceActionProgress => id.LastChanceAction is { } action ? actions[action.fileId] : null;

    /// <summary>What is left can't bring the last reward.</summary>
    public bool LastChanceIsRequired => !ReceivedLastReward
        && SureRewardAmount + ActiveTimepressActions.Sum(action => action.actionData.RewardAmount) < id.TotalRewardAmount;

    public bool CanStartLastChance => LastChanceActionProgress is null && id.LastChanceAction is not null && LastDefaultActionLeft && LastChanceIsRequired;

    public bool CanSetExtraTime => actions.Values.Any(action => action.CanStartExtraTime);

    public bool AnyMissedReward => actions.Values.Any(action => action.Expired && action.actionData is not LastChanceTaleActionData);

    /// <summary>The player has answered a question.</summary>
    public bool AnyChoiceCompleted => actions.Values.Any(action => action.Completed && action.actionData is DefaultTaleActionData { choiceEnabled: true });

    public int CompletedCount => actions.Values.Count(action => action.Completed);

    /// <summary>The last-chance action included.</summary>
    public IEnumerable<TaleActionProgress> ActiveTimepressActions => actions.Values.Where(action => action.IsTimepressing && !action.Completed);

    /// <summary>So many of the items that pay for the rest are still missing.</summary>
    public int MissingCostAmount => Math.Max(0, PaidActionsLeft.Sum(action => action.costAmount) - Inventory.InstanceReadonly.Count(ItemStack.SpecialItem(id.costItem!, 1)));

    IEnumerable<DefaultTaleActionData> PaidActionsLeft => id.DefaultActions.Where(action => !IsFinished(action));

    public bool IsFinished(TaleActionData action) => actions[action.fileId] is { Completed: true };

    /// <summary>All that comes before the action is done or missed.</summary>
    public bool IsUnlocked(TaleActionData action) => action.ParentActions.All(IsFinished);

    /// <summary>What an order with so much experience brings towards the actions that are still to be paid.</summary>
    public ItemStack GetOrderReward(int orderExp)
    {
        int missing = MissingCostAmount;
        if (missing == 0)
            return ItemStack.None;
        // In single precision, and halves go to the even number: both sides must agree.
        int amount = id.orderExpPerItem > 0 ? IntMath.Truncate(MathF.Round((float)orderExp / id.orderExpPerItem)) : 1;
        return ItemStack.SpecialItem(id.costItem!, Math.Clamp(amount, 1, missing));
    }

    /// <summary>The progress reward that is due next.</summary>
    public FixedChest? GetProgressReward() => !ReceivedLastReward && CurrentRewardAmount >= id.rewards[rewards].amount ? id.rewards[rewards].reward : null;

    /// <summary>Gives all progress rewards that are due.</summary>
    /// <param name="info">Why.</param>
    /// <param name="openChest">Gives what is in the chests; otherwise the player opens them later.</param>
    public void ClaimRewards(TransactionInfo info, bool openChest)
    {
        while (GetProgressReward() is { } chest)
        {
            Inventory.Instance.Award(openChest ? chest.rewards : [ItemStack.Chest(chest, 1)], checkStorage: false, info);
            rewards++;
        }
    }

    /// <summary>Gives the reward items of all actions that are done.</summary>
    internal List<TaleActionData> ClaimActionRewards()
    {
        var rewarded = new List<TaleActionData>();
        foreach (var record in actions.Values)
        {
            var action = record.actionData;
            if (!record.CanClaimReward)
                continue;
            Inventory.Instance.Award(action.Reward, new TransactionInfo(TransactionSource.TaleActionReward, action));
            if (record.choiceResult && action is DefaultTaleActionData paid)
                Inventory.Instance.Award(paid.ChoiceReward, new TransactionInfo(TransactionSource.TaleActionChoice, action));
            record.flags |= TaleActionProgress.Flags.Rewarded;
            rewarded.Add(action);
        }
        return rewarded;
    }

    /// <summary>Opens an action, or notes it as done. A timed one that comes on top of too many others is passed over.</summary>
    /// <returns>None when it was open already.</returns>
    internal TaleActionProgress? AddAction(TaleActionData action, bool completed)
    {
        if (actions.ContainsKey(action.fileId))
            return null;
        if (completed)
            return AddFinished(action);
        if (action is TimepressTaleActionData and not LastChanceTaleActionData
            && ActiveTimepressActions.Count(active => active.actionData is not LastChanceTaleActionData) >= id.maxActiveTimepressCount)
        {
            var passedOver = AddFinished(action);
            UnlockChildren(action);
            return passedOver;
        }
        var record = TaleActionProgress.Create(action);
        record.i = actions.Count;
        return actions[action.fileId] = record;
    }

    /// <summary>Opens what an action that is done or missed was in the way of.</summary>
    internal void UnlockChildren(TaleActionData action)
    {
        foreach (var child in action.ChildActions.Where(IsUnlocked))
            AddAction(child, completed: false);
    }

    /// <summary>Ends the timed actions whose time is over.</summary>
    internal List<TaleActionData> CompleteExpiredActions()
    {
        var expired = new List<TaleActionData>();
        foreach (var record in actions.Values.Where(record => record.CanExpireNow).ToArray())
        {
            record.Finish(TaleActionProgress.Flags.Expired);
            expired.Add(record.actionData);
        }
        foreach (var action in expired)
            UnlockChildren(action);
        return expired;
    }

    /// <summary>Whose time ran out while they were away gets a little more, counted from their return.</summary>
    internal void SetExtraTime()
    {
        foreach (var record in actions.Values.Where(record => record.CanStartExtraTime))
        {
            record.flags |= TaleActionProgress.Flags.ExtraTime;
            record.finishTime = Timestamp.Max(Status.InstanceReadonly.latestTime, record.finishTime) + id.extraTime;
            if (record.actionData is LastChanceTaleActionData)
                lastChanceFinishTime = record.finishTime;
        }
    }

    internal void SetIgnoreExtraTime()
    {
        foreach (var record in actions.Values.Where(record => record.CanSetIgnoreExtraTime))
            record.flags |= TaleActionProgress.Flags.IgnoreExtraTime;
    }

    /// <summary>Lets the clocks of new timed actions run.</summary>
    internal void SetActionsExpiration()
    {
        foreach (var record in actions.Values.Where(record => record.CanSetExpiration))
        {
            record.finishTime = Timestamp.Now + record.duration;
            AnalyticsEvent.TaleTimedOrderNew(record).ServerTrack();
        }
    }

    /// <summary>Offers the last-chance action, again if the player has done it and the last reward still isn't sure, and takes it back as soon as it is.</summary>
    internal void UpdateLastChance()
    {
        TaleActionProgress offered;
        if (LastChanceActionProgress is { } record)
        {
            if (IsLastRewardSure && !record.Completed)
                record.Finish(TaleActionProgress.Flags.CompletedAndRewarded);
            if (IsLastRewardSure || record.Expired || !record.Completed)
                return;
            offered = TaleActionProgress.Create(record.actionData);
            offered.flags = TaleActionProgress.Flags.Started;
            offered.finishTime = lastChanceFinishTime;
            actions[record.actionData.fileId] = offered;
        }
        else
        {
            if (!CanStartLastChance)
                return;
            offered = AddAction(id.LastChanceAction!, completed: false)!;
            offered.finishTime = lastChanceFinishTime = Timestamp.Now + offered.duration;
        }
        AnalyticsEvent.TaleTimedOrderNew(offered).ServerTrack();
    }

    /// <summary>Makes what an older build hasn't stored, and leaves out what the content no longer has.</summary>
    internal void Repair()
    {
        actions ??= new();
        rewards = Math.Max(rewards, 0);
        foreach (var (key, record) in actions.ToArray())
            if (record?.actionData?.fileId != key || record is { IsTimepressing: true, Completed: false } && DroppedContent.IsInCost(record.cost))
                actions.Remove(key);
    }

    /// <summary>Nobody has to do it any more. Only timed actions lose their reward.</summary>
    TaleActionProgress AddFinished(TaleActionData action)
    {
        if (action is not TimepressTaleActionData)
            Inventory.Instance.Award(action.Reward, new TransactionInfo(TransactionSource.Validation, id.itemId, action.fileId, LocationType.Tale));
        return actions[action.fileId] = new() { actionData = action, flags = TaleActionProgress.Flags.CompletedAndRewarded };
    }
}
