using Corvane.Events;
using Corvane.Gui;
using Corvane.Gui.Events;
using static Corvane.Spending.ItemFinderUtils;
using SearchAwardData = Corvane.SeasonPassProgress.SearchAwardData;

namespace Corvane.Spending;

/// <summary>Finds out where the player can get an item: as an award of the season, in an offer, or at a place such as a building.</summary>
static class SourceSearch
{
    /// <summary>The player's progress in the current season. Null if there is no season, or if it has ended.</summary>
    static SeasonPassProgress? Season => SeasonPass.InstanceReadonly is { IsActiveNotCompleted: true, progress: { } season } ? season : null;

    /// <summary>Returns whether the item has any source. This includes awards that the player can't collect yet.</summary>
    public static bool HasSource(ItemStack stack) =>
        GetOffers(stack).Any() || Origins.Of(stack) != null || FindReadyAward(stack) != null || FindLockedAward(stack) != null;

    /// <summary>Returns the running offers that contain this item, the oldest first. Includes offers without an icon on the main screen.</summary>
    public static IEnumerable<PromoBehaviour> GetOffers(ItemStack stack) => PromoSystem.GetActivePromos(PromoLocationType.Home).Where(promo =>
        promo.Data is PurchasePromoData { DryRun: false } offer
        && promo.Progress is { IsUnneeded: false, IsCooldown: false }
        && offer.EnumerateAwards().Any(stack.EqualsType));

    /// <summary>Takes the player to the first source of the item that the filter allows. Does nothing if there is none.</summary>
    /// <remarks>The order is: awards of the season that are ready, the season's own offers, its locked awards, other offers, and buildings.</remarks>
    /// <param name="source">The type of the screen from which the player comes, for analytics.</param>
    /// <param name="needTap">Whether to open a building as if the player had clicked it, instead of only moving the camera there.</param>
    public static Task ShowFirst(ItemStack stack, ScreenType source, SearchFilter filter, bool needTap)
    {
        PromoBehaviour[] offers = filter.HasFlag(SearchFilter.Offers) ? [.. GetOffers(stack)] : [];
        // A source that doesn't have the item returns null, and the next one follows.
        return (filter.HasFlag(SearchFilter.SeasonPassAvailableAwards) ? ShowReadyAward(stack) : null)
            ?? ShowSeasonOffer(offers, source)
            ?? (filter.HasFlag(SearchFilter.SeasonPassLockedAwards) ? ShowAward(FindLockedAward(stack)) : null)
            ?? offers.FirstOrDefault()?.ShowScreen()
            ?? (filter.HasFlag(SearchFilter.Buildings) ? ShowBuilding(stack, needTap) : Task.CompletedTask);
    }

    /// <summary>Shows an award that the player can collect now, or the season's introduction if that is due.</summary>
    static Task? ShowReadyAward(ItemStack stack) =>
        GameSceneSeasonPass.CanShowStartScreen ? GameSceneSeasonPass.Get().Alive()?.ShowSeasonPassScreen() : ShowAward(FindReadyAward(stack));

    static Task? ShowAward(SearchAwardData? award) => award == null ? null : GameSceneSeasonPass.Get().Alive()?.ShowAward(award);

    static Task? ShowSeasonOffer(PromoBehaviour[] offers, ScreenType source)
    {
        if (Season?.data is not { } season)
            return null;
        if (offers.FirstOrDefault(offer => offer.Data == season.offerFeed || offer.Data == season.starterPackDiscount) is { } seasonOffer)
            return seasonOffer.ShowScreen();
        // The starter pack at its full price is sold on the season's offer screen.
        return offers.Any(offer => offer.Data == season.starterPack) ? ScreenController.Screen<SeasonPassOfferScreen>().Show(source) : null;
    }

    static SearchAwardData? FindReadyAward(ItemStack stack) => Season?.GetAvailableAwards().FirstOrDefault(award => award.stack.EqualsType(stack));

    static SearchAwardData? FindLockedAward(ItemStack stack) => Season?.GetLockedAwards().FirstOrDefault(award => award.stack.EqualsType(stack));
}
