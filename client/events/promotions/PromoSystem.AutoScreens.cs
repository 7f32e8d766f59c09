using Corvane.Gui;
using Corvane.Services;
using Corvane.Shell;
using Corvane.World;

namespace Corvane.Events;

// Opens the screens of promotions automatically: the results of events, the tutorials of new ones, and offers. PromotionsFeature registers them, and
// AutoScreenSystem opens them in the order of their numbers as soon as the player isn't busy. TryShowAny doesn't wait for their turn.
public static partial class PromoSystem
{
    /// <summary>The results of an event whose time is up. They open after chests and new levels, but before offers.</summary>
    public static AutoScreen EventEnd { get; } = new(600, TryFinishEvent) { DuringTutorials = true, IsDemanding = true };

    /// <inheritdoc cref="PromoRegistry.AutoShowController"/>
    public static PromoForceShowController? AutoShowController => Run.Value.AutoShowController;

    /// <summary>Ends the first event whose time is up, and shows its results.</summary>
    /// <returns>A task that completes when the player has closed the results, or null if no event's time is up.</returns>
    public static Task? TryFinishEvent() => AllEvents.Select(promo => promo.CheckPromoFinish()).FirstOrDefault(finish => finish != null);

    /// <summary>Starts the tutorial of the first event that has one for the player now. Returns false if there is none.</summary>
    public static bool TryStartIntroTutorial() => GameEvents.OfType<IEventPromoBehavior>().Any(promo => promo.TryStartIntroTutorial());

    /// <summary>Opens an offer if one may open now. Before that, renews outdated offers, which may then open once more.</summary>
    /// <returns>Null if no offer may open. Otherwise a task that returns the offer's screen, or null if the offer had nothing to show.</returns>
    public static Task<UIScreen?>? TryShowScreen()
    {
        // The profile is null after a disconnect.
        if (AutoShowController is not { } offers || Profile.current == null)
            return null;
        var location = WorldController.Instance!.CurrentPromoLocation;
        PromoBehaviour[] outdated = [.. GetActivePromos(location).Where(promo => promo.Progress is { NeedRefresh: true })];
        foreach (var promo in outdated)
            promo.Refresh();
        if (outdated.Length > 0)
            EventManager.Instance.Dispatch(new PromoBehaviour.Changed());
        return offers.TryShowScreen(location);
    }

    /// <summary>Ends an event whose time is up, and then opens an offer if one may open. If the player is busy, the automatic screens do both later.</summary>
    /// <param name="offersOnly">Whether to open only an offer, and not to end an event.</param>
    public static Task TryShowAny(bool offersOnly) => AutoScreenSystem.TryShowOnly(async run =>
    {
        if (!offersOnly && AutoScreenSystem.TryOpen(EventEnd) is { } finish)
            await finish;
        var offer = run.IsOver ? null : TryShowScreen();
        if (offer != null)
            await WaitForPurchase(offer);
        // After an offer, the other automatic screens follow. After the results of an event, the main screen itself has already asked for them.
        bool othersFollow = offer != null;
        return othersFollow;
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
