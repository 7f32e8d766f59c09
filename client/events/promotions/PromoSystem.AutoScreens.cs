using Corvane.Gui;
using Corvane.Services;
using Corvane.Shell;
using Corvane.World;

namespace Corvane.Events;

// Opens the screens of promotions automatically: TryFinishEvent shows the results of an event, TryShowOffer opens an offer, and TryStartIntroTutorial
// introduces a new event. AutoScreenSystem calls them in this order, between the screens of other features. TryShowAny doesn't wait for these.
public static partial class PromoSystem
{
    /// <summary>The automatic screen with an event's results. Its order puts it after chests and new levels, and before offers.</summary>
    public static AutoScreen EventEnd { get; } = new(Order: 600, TryFinishEvent) { DuringTutorials = true, IsDemanding = true };

    /// <inheritdoc cref="PromoRegistry.AutoShowController"/>
    public static PromoForceShowController? AutoShowController => Run.Value.AutoShowController;

    /// <summary>Ends the first event whose time is up, and shows its results. Each call ends only one event.</summary>
    /// <returns>A task that completes when the player has closed the results, or null if no event's time is up.</returns>
    public static Task? TryFinishEvent()
    {
        foreach (var promo in AllEvents)
            if (promo.CheckPromoFinish() is { } finish)
                return finish;
        return null;
    }

    /// <summary>Opens an offer if one may open now.</summary>
    /// <returns>A task that completes when the player has closed the offer and, after a purchase, has seen the rewards. Null if no offer may open.</returns>
    public static Task? TryShowOffer() => TryShowScreen() is { } opening ? WaitForPurchase(opening) : null;

    /// <summary>Like <see cref="TryShowOffer"/>, but the task returns the screen as soon as it is open, or null if the offer had nothing to show.</summary>
    public static Task<UIScreen?>? TryShowScreen() =>
        // The profile is null after a disconnect.
        Profile.current == null ? null : AutoShowController?.TryShowScreen(WorldController.Instance!.CurrentPromoLocation);

    /// <summary>Starts the tutorial of the first event that has one for the player now. Returns false if there is none.</summary>
    public static bool TryStartIntroTutorial() => GameEvents.OfType<IEventPromoBehavior>().Any(promo => promo.TryStartIntroTutorial());

    /// <summary>Shows the results of an event whose time is up, and then an offer if one may open. Does nothing if the player is busy.</summary>
    /// <param name="offersOnly">Whether to open only an offer, without the results of an event.</param>
    public static Task TryShowAny(bool offersOnly) => AutoScreenSystem.TryShowOnly(async run =>
    {
        if (!offersOnly && AutoScreenSystem.TryOpen(EventEnd) is { } results)
            await results;
        // The game may have restarted while the player saw the results.
        var offer = run.IsOver ? null : TryShowOffer();
        if (offer != null)
            await offer;
        // True opens the other automatic screens next. After an event's results, the main screen requests them itself as soon as it is active again.
        return offer != null;
    });

    /// <summary>Waits until the player has closed an offer's screen and, after a purchase, has seen the rewards.</summary>
    public static async Task WaitForPurchase(Task<UIScreen?> opening)
    {
        var screen = await opening;
        if (screen is UIScreen<PurchaseResult?> shop)
        {
            var purchase = await shop;
            if (purchase != null)
                await purchase.Presented;
        }
        else if (screen != null)
            await screen;
    }
}
