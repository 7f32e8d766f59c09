using Corvane.Gui;
using Corvane.Shell;

namespace Corvane.Events;

// Ends a run of the event. Some events have results to show, such as awards: they override NeedFinalize and FinalizeEventInternal.
// 1. OnCompleteTimer is called when the time is up. If the player isn't busy, an event without results ends now.
// 2. All others end among the automatic screens: as soon as the player has time, PromoSystem.EventEnd calls CheckPromoFinish.
// 3. If there are results, CheckPromoFinish calls FinalizeEvent, which shows them and ends the event.
public abstract partial class ScheduledEventPromoBehavior<T, TProgress>
{
    /// <summary>Whether the time is up but the results haven't been determined yet. Always false for events without results.</summary>
    public virtual bool NeedFinalize => false;

    public override bool IsActivePromo => base.IsActivePromo || NeedFinalize;

    protected override void OnCompleteTimer()
    {
        bool isPlayerBusy = !AutoScreenSystem.IsMainScreen || AutoScreenSystem.Locked;
        if (isPlayerBusy)
            return;
        // The results wait for their turn among the automatic screens.
        if (NeedFinalize)
            AutoScreenSystem.TryShowScreens().Forget();
        else
            base.OnCompleteTimer();
    }

    /// <summary>Ends the event if its time is up, and shows its results.</summary>
    /// <returns>A task that completes when the player has closed the results. Null if there is nothing to do.</returns>
    public override Task? CheckPromoFinish() => NeedFinalize ? FinalizeEvent() : base.CheckPromoFinish();

    /// <summary>Shows the results, ends the event, and waits until the player has closed them. Does nothing if an earlier call is determining them.</summary>
    protected virtual async Task FinalizeEvent()
    {
        if (CompleteLock.Locked)
            return;
        UIScreen? results;
        // The event can't end before the results are known, because they depend on its progress.
        using (CompleteLock.Lock())
            results = await FinalizeEventInternal();
        // This ends the event, while the player is looking at the results.
        await (base.CheckPromoFinish() ?? Task.CompletedTask);
        if (results != null)
            await results;
    }

    /// <summary>Determines the results, so that <see cref="NeedFinalize"/> becomes false, and opens the screen with the rewards.</summary>
    /// <returns>The screen, or null if there is nothing to show.</returns>
    protected virtual Task<UIScreen?> FinalizeEventInternal() => Task.FromResult<UIScreen?>(null);
}
