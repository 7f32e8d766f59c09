using Corvane.Modules;

namespace Corvane;

// The deadlines of timed actions. Unless the player completes it, each timed action goes through these steps:
// 1. SetActionsExpiration sets its deadline.
// 2. When the deadline has passed, SetExtraTime gives it extra time, once, so that players who were away can still complete it.
// 3. When the player has seen it in its extra time, SetIgnoreExtraTime lets it expire before the extra time is over.
// 4. CompleteExpiredActions ends it.
// The requests and the validation of Tales call them. TaleProgress.LastChance.cs offers the last-chance action, which is a timed action, too.
public sealed partial class TaleProgress
{
    /// <summary>The timed actions that are available now, including the last-chance action.</summary>
    public IEnumerable<TaleActionProgress> ActiveTimepressActions => actions.Values.Where(action => action.IsTimepressing && !action.Completed);

    /// <summary>Whether <see cref="SetExtraTime"/> would give extra time to any action.</summary>
    public bool CanSetExtraTime => actions.Values.Any(action => action.CanStartExtraTime);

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

    /// <summary>Ends the timed actions whose time is over, and makes the actions after them available.</summary>
    /// <returns>The expired actions.</returns>
    internal List<TaleActionData> CompleteExpiredActions()
    {
        var expired = actions.Values.Where(record => record.CanExpireNow).ToList();
        foreach (var record in expired)
            record.Finish(TaleActionProgress.Flags.Expired);
        // All of them must have ended before that, because the number of timed actions is limited.
        foreach (var record in expired)
            UnlockChildren(record.actionData);
        return expired.ConvertAll(record => record.actionData);
    }

    /// <summary>Returns whether this is a timed action, and the player already has the maximum number of them. The last-chance action doesn't count.</summary>
    bool IsOneTooMany(TaleActionData action)
    {
        if (action is not TimepressTaleActionData or LastChanceTaleActionData)
            return false;
        return ActiveTimepressActions.Count(active => active.actionData is not LastChanceTaleActionData) >= id.maxActiveTimepressCount;
    }
}
