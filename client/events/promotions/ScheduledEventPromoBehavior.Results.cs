using Corvane.Gui;
using Corvane.Shell;

namespace Corvane.Events;

// Ends a run of the event. Events with results override NeedFinalize and FinalizeEventInternal. Their results are shown together with other automatic
// screens: PromoSystem.TryFinishEvent calls CheckPromoFinish as soon as the time is up and the player isn't busy.
public abstract partial class ScheduledEventPromoBehavior<T, TProgress>
{
    /// <summary>Whether the time is up but the results haven't been determined yet. Always false for events without results.</summary>
    public virtual bool NeedFinalize => false;

    public override bool IsActivePromo => base.IsActivePromo || NeedFinalize;

    /// <summary>Ends the event if its time is up, and shows its results.</summary>
    /// <returns>A task that completes when the player has closed the results. Null if there is nothing to do.</returns>
    public override Task? CheckPromoFinish() => NeedFinalize ? FinalizeEvent() : base.CheckPromoFinish();

    /// <summary>Shows the event's results, ends it, and waits until the player has closed the results. Does nothing if an earlier call is running.</summary>
    protected virtual async Task FinalizeEvent()
    {
        if (CompleteLock)
            return;
        UIScreen? results;
        // The results depend on the progress, so the event must not end before they are known.
        CompleteLock = true;
        using (new Finally(() => CompleteLock = false))
            results = await FinalizeEventInternal();
        // The event ends while the player looks at the results.
        await (base.CheckPromoFinish() ?? Task.CompletedTask);
        if (results != null)
            await results;
    }

    /// <summary>Determines the results, so that <see cref="NeedFinalize"/> becomes false, and opens the screen with the rewards.</summary>
    /// <returns>The screen, or null if there is nothing to show.</returns>
    protected virtual Task<UIScreen?> FinalizeEventInternal() => Task.FromResult<UIScreen?>(null);

    /// <summary>Called when the time is up. If the player is busy, <see cref="PromoSystem.TryFinishEvent"/> ends the run later.</summary>
    protected override void OnCompleteTimer()
    {
        bool isPlayerBusy = !AutoScreenSystem.IsMainScreen || AutoScreenSystem.Locked;
        if (isPlayerBusy)
            return;
        if (NeedFinalize)
            AutoScreenSystem.TryShowScreens().Forget();
        else
            base.OnCompleteTimer();
    }
}
