namespace Corvane;

// The last-chance action: a timed action for players who can no longer get enough reward items for the tale's last chest.
// It is offered when only one paid action is left, and again after each completion until the last chest is sure. All repetitions share one deadline.
public sealed partial class TaleProgress
{
    /// <summary>The progress of the last-chance action, or null if it was never offered.</summary>
    public TaleActionProgress? LastChanceActionProgress => id.LastChanceAction is { } action ? actions[action.fileId] : null;

    /// <summary>Whether the player can't get the last chest any more without the last-chance action. Decides whether it is offered the first time.</summary>
    /// <remarks>
    /// Reward items of running timed actions count here, because the player can still complete these actions. <see cref="IsLastRewardSure"/>, which
    /// decides when the offers end, doesn't count them.
    /// </remarks>
    public bool LastChanceIsRequired => !ReceivedLastReward
        && SureRewardAmount + ActiveTimepressActions.Sum(action => action.actionData.RewardAmount) < id.TotalRewardAmount;

    public bool CanStartLastChance => LastChanceActionProgress is null && id.LastChanceAction is not null && LastDefaultActionLeft && LastChanceIsRequired;

    /// <summary>Offers the last-chance action near the end of the tale, again and again until the player is sure to get the last chest.</summary>
    internal void UpdateLastChance()
    {
        if (CanStartLastChance)
            StartLastChance();
        else if (LastChanceActionProgress is { } current)
            ContinueLastChance(current);
    }

    /// <summary>Offers the action again after each completion, and closes it as soon as the player doesn't need it any more.</summary>
    /// <remarks>If the action has expired, it isn't offered again.</remarks>
    void ContinueLastChance(TaleActionProgress current)
    {
        if (IsLastRewardSure && !current.Completed)
            current.Finish(TaleActionProgress.Flags.CompletedAndRewarded);
        else if (!IsLastRewardSure && current is { Completed: true, Expired: false })
            RepeatLastChance(current.actionData);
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

    /// <summary>Sets the deadline of a new last-chance action.</summary>
    void Offer(TaleActionProgress lastChance)
    {
        lastChance.finishTime = lastChanceFinishTime;
        AnalyticsEvent.TaleTimedOrderNew(lastChance).ServerTrack();
    }
}
