namespace Corvane.Modules;

// How promotions end.
public sealed partial class Promotions
{
    /// <summary>Ends a promotion the way it would end now.</summary>
    public void CompleteProgress(PromoProgress ended) =>
        CompleteProgressWith(ended, ended.Data.Enabled ? ended.Result : PromoCompleteMode.Canceled);

    /// <summary>Puts a result in the place of the progress. All others hear of it at once, and may end with it.</summary>
    public void CompleteProgressWith(PromoProgress ended, PromoCompleteMode mode)
    {
        // Promotions also end while the profile is loaded, when nobody has marked the module yet.
        Profile.current!.MarkAsDirty(this);
        ended.PreComplete(mode);
        var data = ended.Data;
        completed[data] = PromoResult.Create(ended, mode);
        progress.Remove(data);
        ended.Complete(mode);
        DispatchServerEvent(new PromoProgress.CompleteEvent(ended));
    }

    /// <summary>Ends what is over, and what was switched off.</summary>
    public void AutoCompletePromo()
    {
        if (!HasDue())
            return;
        foreach (var ended in progress.Values.Where(IsDue).ToArray())
            if (progress.TryGetValue(ended.Data, out var running) && running == ended) // The end of another may have ended it.
                CompleteProgress(ended);
    }

    /// <summary>Ends promotions for the sake of another one. Those that don't run count as ended, too.</summary>
    public void Abort(IEnumerable<PromoData> promos)
    {
        foreach (var promo in promos)
            CompleteProgressWith(progress[promo] ?? PromoProgress.Create(promo), PromoCompleteMode.Aborted);
    }

    /// <summary>The introduction of a mini-game is shown again in its next run.</summary>
    /// <param name="data">The event that has ended; null for all kinds of which none runs.</param>
    public void AutoClearTutorial(PromoData? data)
    {
        if (data != null)
            ResetTutorials(GetTutorials(data.GetType()));
        else
            foreach (var type in new[] { typeof(PlaneEventData), typeof(BlastEventData), typeof(GoldDiggerEventData) })
                if (!progress.Keys.Any(running => running.GetType() == type))
                    ResetTutorials(GetTutorials(type));
    }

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
