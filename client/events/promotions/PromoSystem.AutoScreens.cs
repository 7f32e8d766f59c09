using Corvane.Gui;
using Corvane.Services;
using Corvane.Shell;
using Corvane.World;

namespace Corvane.Events;

// Opens the screens of promotions automatically: the results of events, the tutorials of new ones, and offers. AutoScreenSystem calls these methods when
// the player isn't busy.
public static partial class PromoSystem
{
    /// <inheritdoc cref="PromoRegistry.AutoShowController"/>
    public static PromoForceShowController? AutoShowController => Run.Value.AutoShowController;

    /// <summary>Ends the first event whose time is up, and shows its results.</summary>
    /// <returns>A task that completes when the player has closed the results, or null if no event's time is up.</returns>
    public static Task? TryFinishEvent() => AllEvents.Select(promo => promo.CheckPromoFinish()).FirstOrDefault(finish => finish != null);

    /// <summary>Starts the tutorial of the first event that has one for the player now.</summary>
    public static void TryStartIntroTutorial()
    {
        foreach (var promo in GameEvents.OfType<IEventPromoBehavior>())
            if (promo.TryStartIntroTutorial())
                return;
    }

    /// <summary>Opens an offer if one may open now. Before that, replaces the outdated content of offers, which may then open once more.</summary>
    /// <inheritdoc cref="PromoForceShowController.TryShowScreen"/>
    public static Task<UIScreen?>? TryShowScreen()
    {
        // The profile is null after a disconnect.
        if (AutoShowController is not { } offers || Profile.current == null)
            return null;
        var location = WorldController.Instance!.CurrentPromoLocation;
        PromoBehaviour[] old = [.. GetActivePromos(location).Where(promo => promo.Progress is { NeedRefresh: true })];
        foreach (var promo in old)
            promo.Refresh();
        if (old.Length > 0)
            EventManager.Instance.Dispatch(new PromoBehaviour.Changed());
        return offers.TryShowScreen(location);
    }

    /// <summary>Does at once what <see cref="AutoScreenSystem"/> would do later: ends an event whose time is up, then opens an offer if one may open.</summary>
    /// <param name="idle">Whether the player is idle, so that only offers are considered.</param>
    public static Task TryShowAny(bool idle) => AutoScreenSystem.TryShowOnly(async run =>
    {
        if (!idle && AutoScreenSystem.TryShow(TryFinishEvent) is { } finish)
            await finish;
        if (run.IsOver || TryShowScreen() is not { } offer)
            return false;
        await WaitForPurchase(offer);
        return true;
    });

    /// <summary>Waits until the player has closed an offer's screen and, after a purchase, has seen the rewards.</summary>
    public static async Task WaitForPurchase(Task<UIScreen?> opening)
    {
        switch (await opening)
        {
            case UIScreen<PurchaseResult?> shop:
                if (await shop is { } result)
                    await result.Presented;
                break;
            case { } screen:
                await screen;
                break;
        }
    }
}
