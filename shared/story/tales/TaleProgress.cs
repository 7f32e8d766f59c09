using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress in the running tale: its actions, and the reward items and chests that they have brought.</summary>
[SharedSerializable]
public sealed partial class TaleProgress
{
    /// <summary>The running tale.</summary>
    public TaleData id { get; internal set; } = null!;

    /// <summary>The number of chests that the player has received for the tale's progress.</summary>
    public int rewards { get; internal set; }

    /// <summary>The deadline of the tale's <see cref="LastChanceTaleActionData"/>, which the player can repeat until then.</summary>
    [Deadline] public Timestamp lastChanceFinishTime { get; internal set; }

    /// <summary>All actions that are or were available, by their ids.</summary>
    public FileIdCollection<TaleActionProgress> actions { get; internal set; } = new();

    // The reward items, which open one chest after another:

    /// <summary>The number of reward items in the wallet, which is the tale's progress.</summary>
    public int CurrentRewardAmount => Inventory.InstanceReadonly.Count(ItemStack.SpecialItem(id.rewardItem!, 1));

    /// <summary>The number of reward items, including those for completed actions that the player hasn't collected yet.</summary>
    public int EarnedRewardAmount => CurrentRewardAmount + actions.Values.Where(action => action.CanClaimReward).Sum(action => action.RewardAmount);

    /// <summary>The number of reward items that the player will have at the end even if all timed actions expire.</summary>
    int SureRewardAmount => EarnedRewardAmount + PaidActionsLeft.Sum(action => action.RewardAmount);

    public bool ReceivedLastReward => rewards >= id.rewards.Length;

    /// <summary>Whether the player will get the last chest even without further timed actions.</summary>
    public bool IsLastRewardSure => ReceivedLastReward || SureRewardAmount >= id.TotalRewardAmount;

    // The paid actions, which have no time limit, and which the player must complete to finish the tale:

    IEnumerable<DefaultTaleActionData> PaidActionsLeft => id.DefaultActions.Where(action => !IsFinished(action));

    /// <summary>Whether all paid actions are completed.</summary>
    public bool CanComplete => !PaidActionsLeft.Any();

    public bool LastDefaultActionLeft => PaidActionsLeft.Count() == 1;

    /// <summary>The number of items that the player still lacks to pay for all remaining actions.</summary>
    public int MissingCostAmount =>
        Math.Max(0, PaidActionsLeft.Sum(action => action.costAmount) - Inventory.InstanceReadonly.Count(ItemStack.SpecialItem(id.costItem!, 1)));

    // All actions that have ended:

    /// <summary>The number of actions that were completed or have expired.</summary>
    public int CompletedCount => actions.Values.Count(action => action.Completed);

    /// <summary>Whether a timed action has expired, so that the player has missed its reward. The last-chance action doesn't count.</summary>
    public bool AnyMissedReward => actions.Values.Any(action => action.Expired && action.actionData is not LastChanceTaleActionData);

    /// <summary>Whether the player has completed an action that includes a yes-or-no question.</summary>
    public bool AnyChoiceCompleted => actions.Values.Any(action => action.Completed && action.actionData is DefaultTaleActionData { choiceEnabled: true });

    /// <summary>Returns whether an action was completed or has expired.</summary>
    public bool IsFinished(TaleActionData action) => actions[action.fileId] is { Completed: true };

    /// <summary>Returns whether all parent actions are completed or have expired.</summary>
    public bool IsUnlocked(TaleActionData action) => action.ParentActions.All(IsFinished);

    /// <summary>Returns the amount of <see cref="TaleData.costItem"/> that an order gives besides its own reward. Empty if the player needs no more.</summary>
    /// <param name="orderExp">The experience in the order's own reward.</param>
    public ItemStack GetOrderReward(int orderExp)
    {
        int missing = MissingCostAmount;
        if (missing == 0)
            return ItemStack.None;
        int amount = id.orderExpPerItem > 0 ? IntMath.Truncate(MathF.Round((float)orderExp / id.orderExpPerItem)) : 1;
        return ItemStack.SpecialItem(id.costItem!, Math.Clamp(amount, 1, missing));
    }

    /// <summary>Returns the next chest if the tale's progress is high enough for it, otherwise null.</summary>
    public FixedChest? GetProgressReward()
    {
        bool isDue = !ReceivedLastReward && CurrentRewardAmount >= id.rewards[rewards].amount;
        return isDue ? id.rewards[rewards].reward : null;
    }

    /// <summary>Gives the player all chests that the tale's progress has reached.</summary>
    /// <param name="info">The reason, for analytics.</param>
    /// <param name="openChest">Whether to give the contents of the chests. Otherwise, the player receives the chests and opens them later.</param>
    public void ClaimRewards(TransactionInfo info, bool openChest)
    {
        while (GetProgressReward() is { } chest)
        {
            Inventory.Instance.Award(openChest ? chest.rewards : [ItemStack.Chest(chest, 1)], checkStorage: false, info);
            rewards++;
        }
    }

    /// <summary>Gives the player the reward items of all completed actions.</summary>
    /// <returns>The actions for which the player received reward items.</returns>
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

    /// <summary>Adds an action to the tale's progress, as available or completed.</summary>
    /// <remarks>
    /// Completed actions give their reward items at once. If too many timed actions are available, a new one also counts as completed and unlocks its
    /// children.
    /// </remarks>
    /// <returns>The new progress of the action, or null if the action already had one.</returns>
    internal TaleActionProgress? AddAction(TaleActionData action, bool completed)
    {
        if (actions.ContainsKey(action.fileId))
            return null;
        if (completed)
            return AddFinished(action);
        if (IsOneTooMany(action))
        {
            // The player never sees this action, so the next ones must become available without it.
            var skipped = AddFinished(action);
            UnlockChildren(action);
            return skipped;
        }
        var record = TaleActionProgress.Create(action);
        record.i = actions.Count;
        actions[action.fileId] = record;
        return record;
    }

    /// <summary>Completes an action without its cost, and gives the player all its rewards. Used by developers.</summary>
    internal void ForceComplete(TaleActionData action, TransactionInfo info)
    {
        var flags = TaleActionProgress.Flags.CompletedAndRewarded;
        if (action is TimepressTaleActionData)
            flags |= TaleActionProgress.Flags.Started;
        actions[action.fileId] = new() { actionData = action, flags = flags };
        Inventory.Instance.Award([action.Reward, .. action.extraReward], checkStorage: false, info);
        UnlockChildren(action);
    }

    /// <summary>Makes child actions available if all their parents are completed or have expired.</summary>
    internal void UnlockChildren(TaleActionData action)
    {
        foreach (var child in action.ChildActions.Where(IsUnlocked))
            AddAction(child, completed: false);
    }

    /// <summary>Replaces data that is missing in a stored profile, and removes actions that no longer exist.</summary>
    internal void Repair()
    {
        actions ??= new();
        rewards = Math.Max(rewards, 0);
        foreach (var (key, record) in actions.ToArray())
            if (IsObsolete(key, record))
                actions.Remove(key);
    }

    /// <summary>Returns whether an action no longer exists, or is a timed one that costs items that no longer exist.</summary>
    static bool IsObsolete(FileId key, TaleActionProgress? record)
    {
        if (record?.actionData?.fileId != key)
            return true;
        bool mustBePaid = record is { IsTimepressing: true, Completed: false };
        return mustBePaid && DroppedContent.IsInCost(record.cost);
    }

    /// <summary>Records an action as completed. Gives its reward items, unless it is a timed action.</summary>
    /// <remarks>Used for actions that are skipped, or that were completed in an older version of the game.</remarks>
    TaleActionProgress AddFinished(TaleActionData action)
    {
        if (action is not TimepressTaleActionData)
            Inventory.Instance.Award(action.Reward, new TransactionInfo(TransactionSource.Validation, id.itemId, action.fileId, LocationType.Tale));
        var record = new TaleActionProgress { actionData = action, flags = TaleActionProgress.Flags.CompletedAndRewarded };
        actions[action.fileId] = record;
        return record;
    }
}
