namespace Corvane.Modules;

// Ends promotions. Each one then has a result instead of its progress.
public sealed partial class Promotions
{
    /// <summary>Ends a promotion.</summary>
    /// <remarks>The result is <see cref="PromoCompleteMode.Canceled"/> if the promotion was disabled, otherwise <see cref="PromoProgress.Result"/>.</remarks>
    public void CompleteProgress(PromoProgress ended) =>
        CompleteProgressWith(ended, ended.Data.Enabled ? ended.Result : PromoCompleteMode.Canceled);

    /// <summary>Ends a promotion with a certain result. Other promotions are informed, and may end as well.</summary>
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
        foreach (var due in progress.Values.Where(IsDue).ToArray())
        {
            // The end of an earlier promotion in this list may have ended this one, too.
            if (IsRunning(due))
                CompleteProgress(due);
        }
    }

    /// <summary>Ends promotions with the result <see cref="PromoCompleteMode.Aborted"/>. Those that aren't running get this result, too.</summary>
    public void Abort(IEnumerable<PromoData> promos)
    {
        foreach (var promo in promos)
        {
            // A result is made from progress, so a promotion that isn't running gets some for a moment.
            var ended = progress[promo] ?? PromoProgress.Create(promo);
            CompleteProgressWith(ended, PromoCompleteMode.Aborted);
        }
    }

    /// <summary>Returns whether any promotion is due. Runs after many requests, so it allocates nothing.</summary>
    bool HasDue()
    {
        foreach (var running in progress.Values)
            if (IsDue(running))
                return true;
        return false;
    }

    /// <summary>Returns whether a promotion must end: it is over or was disabled.</summary>
    static bool IsDue(PromoProgress running) => !running.Data.Enabled || running.CanComplete;
}
