namespace Corvane.Modules;

// Ends promotions, and resets the tutorials of events that have ended.
public sealed partial class Promotions
{
    /// <summary>Ends a promotion.</summary>
    /// <remarks>The result is <see cref="PromoCompleteMode.Canceled"/> if the promotion was disabled, otherwise <see cref="PromoProgress.Result"/>.</remarks>
    public void CompleteProgress(PromoProgress ended) =>
        CompleteProgressWith(ended, ended.Data.Enabled ? ended.Result : PromoCompleteMode.Canceled);

    /// <summary>Replaces the progress of a promotion with a result. Other promotions are informed, and may end as well.</summary>
    public void CompleteProgressWith(PromoProgress ended, PromoCompleteMode mode)
    {
        // A promotion can also end while the profile is being loaded. Then no request has marked this module as changed.
        Profile.current!.MarkAsDirty(this);
        ended.PreComplete(mode);
        var data = ended.Data;
        completed[data] = PromoResult.Create(ended, mode);
        progress.Remove(data);
        // Complete can end other promotions, which may in turn end this one. So this one must be removed before.
        ended.Complete(mode);
        DispatchServerEvent(new PromoProgress.CompleteEvent(ended));
    }

    /// <summary>Ends all promotions that are over or were disabled.</summary>
    public void AutoCompletePromo()
    {
        if (!HasDue())
            return;
        foreach (var ended in progress.Values.Where(IsDue).ToArray())
        {
            // Another promotion that has just ended may have ended this one.
            bool isStillRunning = progress.TryGetValue(ended.Data, out var running) && running == ended;
            if (isStillRunning)
                CompleteProgress(ended);
        }
    }

    /// <summary>Ends promotions with the result <see cref="PromoCompleteMode.Aborted"/>.</summary>
    /// <remarks>Promotions that aren't running get a result, too. They then count as over.</remarks>
    public void Abort(IEnumerable<PromoData> promos)
    {
        foreach (var promo in promos)
            CompleteProgressWith(progress[promo] ?? PromoProgress.Create(promo), PromoCompleteMode.Aborted);
    }

    /// <summary>Resets the tutorials of an event with a mini-game, so that the player sees them again in the next run.</summary>
    /// <param name="data">The event that has ended. Null resets the tutorials of all such events that aren't running.</param>
    public void AutoClearTutorial(PromoData? data)
    {
        if (data != null)
            ResetTutorials(GetTutorials(data.GetType()));
        else
            foreach (var type in new[] { typeof(PlaneEventData), typeof(BlastEventData), typeof(GoldDiggerEventData) })
                if (!progress.Keys.Any(running => running.GetType() == type))
                    ResetTutorials(GetTutorials(type));
    }

    /// <summary>Whether <see cref="AutoCompletePromo"/> has something to do. Runs after many requests, so it allocates nothing.</summary>
    bool HasDue()
    {
        foreach (var running in progress.Values)
            if (IsDue(running))
                return true;
        return false;
    }

    static bool IsDue(PromoProgress running) => !running.Data.Enabled || running.CanComplete;

    static TutorialId[] GetTutorials(Type type) =>
        type == typeof(PlaneEventData) ? TutorialIdExtend.PlaneTutorials
        : type == typeof(BlastEventData) ? [TutorialId.BlastEventIntro]
        : type == typeof(GoldDiggerEventData) ? [TutorialId.GoldDiggerEventIntro]
        : type == typeof(ExpeditionEventData) ? [TutorialId.ExpeditionIntro]
        : [];

    static void ResetTutorials(TutorialId[] tutorials)
    {
        foreach (var tutorial in tutorials)
            if (Tutorial.InstanceReadonly.GetState(tutorial) > TutorialState.Seen)
                Tutorial.Instance.ResetTutorial(tutorial);
    }
}
