using Corvane.Modules;

namespace Corvane;

// The deadlines of timed actions, and the last-chance action, which gives the player reward items that are missing for the last chest.
// When the deadline of a timed action has passed, the action gets extra time, once. It expires at the end of the extra time or, if the player has seen it
// in the meantime (IgnoreExtraTime), as soon as the tale's screen closes.
public sealed partial class TaleProgress
{
    /// <summary>The timed actions that are available now.</summary>
    public IEnumerable<TaleActionProgress> ActiveTimepressActions => actions.Values.Where(action => action.IsTimepressing && !action.Completed);

    public bool CanSetExtraTime => actions.Values.Any(action => action.CanStartExtraTime);

    public TaleActionProgress? LastChanceActionProgress => id.LastChanceAction is { } action ? actions[action.fileId] : null;

    /// <summary>Whether the player needs the last-chance action to get enough reward items for the last chest.</summary>
    /// <remarks>The player can still complete the timed actions that are running, so their reward items count here, but not as sure.</remarks>
    public bool LastChanceIsRequired => !ReceivedLastReward
        && SureRewardAmount + ActiveTimepressActions.Sum(action => action.actionData.RewardAmount) < id.TotalRewardAmount;

    public bool CanStartLastChance => LastChanceActionProgress is null && id.LastChanceAction is not null && LastDefaultActionLeft && LastChanceIsRequired;

    /// <summary>Ends the timed actions whose time is over.</summary>
    /// <returns>The expired actions.</returns>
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

    /// <summary>Sets the deadlines of new timed actions.</summary>
    internal void SetActionsExpiration()
    {
        foreach (var record in actions.Values.Where(record => record.CanSetExpiration))
        {
            record.finishTime = Timestamp.Now + record.duration;
            AnalyticsEvent.TaleTimedOrderNew(record).ServerTrack();
        }
    }

    /// <summary>Gives extra time to timed actions whose deadline has passed. If the player was away, the extra time starts at the return.</summary>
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

    /// <summary>Lets actions in their extra time expire at the next opportunity, because the player has seen them.</summary>
    internal void SetIgnoreExtraTime()
    {
        foreach (var record in actions.Values.Where(record => record.CanSetIgnoreExtraTime))
            record.flags |= TaleActionProgress.Flags.IgnoreExtraTime;
    }

    /// <summary>Offers the last-chance action near the end of the tale, again and again until the player is sure to get the last chest.</summary>
    internal void UpdateLastChance()
    {
        if (CanStartLastChance)
            StartLastChance();
        else if (LastChanceActionProgress is { } current)
            ContinueLastChance(current);
    }

    void ContinueLastChance(TaleActionProgress current)
    {
        bool isNeeded = !IsLastRewardSure;
        if (isNeeded && current is { Completed: true, Expired: false })
            RepeatLastChance(current.actionData);
        if (!isNeeded && !current.Completed)
            current.Finish(TaleActionProgress.Flags.CompletedAndRewarded);
    }

    void StartLastChance()
    {
        var offered = AddAction(id.LastChanceAction!, completed: false)!;
        lastChanceFinishTime = Timestamp.Now + offered.duration;
        Offer(offered);
    }

    /// <summary>Offers the last-chance action again with a new cost, but the same deadline. The player needn't accept it again.</summary>
    void RepeatLastChance(TaleActionData action)
    {
        var offered = TaleActionProgress.Create(action);
        offered.flags = TaleActionProgress.Flags.Started;
        actions[action.fileId] = offered;
        Offer(offered);
    }

    void Offer(TaleActionProgress lastChance)
    {
        lastChance.finishTime = lastChanceFinishTime;
        AnalyticsEvent.TaleTimedOrderNew(lastChance).ServerTrack();
    }

    /// <summary>Returns whether this is a timed action, and the player already has the maximum number of them. The last-chance action doesn't count.</summary>
    bool IsOneTooMany(TaleActionData action)
    {
        if (action is not TimepressTaleActionData or LastChanceTaleActionData)
            return false;
        return ActiveTimepressActions.Count(active => active.actionData is not LastChanceTaleActionData) >= id.maxActiveTimepressCount;
    }
}
