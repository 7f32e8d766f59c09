using Corvane.Gui;
using Corvane.Modules;

namespace Corvane.Events;

/// <summary>Offers that come and go. None exist yet.</summary>
public static class PromoSystem
{
    /// <summary>What is on now, for the main screen.</summary>
    public static IEnumerable<IPromoIconMediator> ActiveEventsIconList => [];

    /// <summary>After each login.</summary>
    public static void Init() { }

    /// <summary>Offers that the bank shows beside its packages.</summary>
    public static IEnumerable<BankOfferPromoProgress> GetActiveBankPromos(BankType bank) => Promotions.InstanceReadonly.progress.Values
        .OfType<BankOfferPromoProgress>().Where(offer => offer.Data.bankType == bank && offer.Data.ShowOfferInBank && offer is not BankBarnOfferPromoProgress { Hidden: true });

    /// <returns>Ends with the screens that close an event; null when none is over.</returns>
    public static Task? TryFinishEvent() => null;

    /// <summary>Shows an offer, if one may be shown without being asked for.</summary>
    /// <returns>Null if none may.</returns>
    public static Task<UIScreen>? TryShowScreen() => null;

    /// <returns>Ends when the player has bought it, or doesn't want to.</returns>
    public static async Task WaitForPurchase(Task<UIScreen> screen) => await await screen;
}
