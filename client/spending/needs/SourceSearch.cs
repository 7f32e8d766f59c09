using Corvane.Events;
using Corvane.Gui;
using Corvane.Gui.Events;
using static Corvane.Spending.ItemFinderUtils;

namespace Corvane.Spending;

/// <summary>Finds out where the player can get an item: in an offer, as an award of the season, or at a place such as a building.</summary>
static class SourceSearch
{
    /// <summary>The player's progress in the current season. Null if there is no season, or if the player has completed it.</summary>
    static SeasonPassProgress? Season => SeasonPass.InstanceReadonly is { IsActiveNotCompleted: true, progress: { } season } ? season : null;

    /// <summary>Returns whether the item has any source. This includes awards that the player can't collect yet.</summary>
    public static bool HasSource(ItemStack stack) =>
        GetOffers(stack).Any() || Origins.Of(stack) != null || FindAward(stack, isLocked: false) != null || FindAward(stack, isLocked: true) != null;

    /// <summary>Returns the running offers that contain this item, the oldest first. Includes offers without an icon on the main screen.</summary>
    public static IEnumerable<PromoBehaviour> GetOffers(ItemStack stack) => PromoSystem.GetActivePromos(PromoLocationType.Home).Where(promo =>
        promo.Data is PurchasePromoData { DryRun: false } offer
        && promo.Progress is { IsUnneeded: false, IsCooldown: false }
        && offer.EnumerateAwards().Any(stack.EqualsType));

    /// <summary>Returns a method that takes the player to the quickest source of an item, or null if there is none.</summary>
    /// <inheritdoc cref="ShowItemStackAvailableSource"/>
    public static Func<Task>? Find(ItemStack stack, ScreenType source, SearchFilter filter, bool needTap)
    {
        PromoBehaviour[] offers = filter.HasFlag(SearchFilter.Offers) ? [.. GetOffers(stack)] : [];
        var inSeason = (filter.HasFlag(SearchFilter.SeasonPassAvailableAwards) ? FindInSeason(stack, isLocked: false) : null)
            ?? FindSeasonOffer(offers, source)
            ?? (filter.HasFlag(SearchFilter.SeasonPassLockedAwards) ? FindInSeason(stack, isLocked: true) : null);
        if (inSeason != null)
            return inSeason;
        if (offers.Length > 0)
            return () => offers[0].ShowScreen();
        return filter.HasFlag(SearchFilter.Buildings) ? () => ShowBuilding(stack, needTap) : null;
    }

    /// <param name="isLocked">Whether to search the awards that the player can't collect yet, instead of those that are ready.</param>
    static Func<Task>? FindInSeason(ItemStack stack, bool isLocked)
    {
        if (GameSceneSeasonPass.Get().Alive() is not { } scene)
            return null;
        // New players see the season's introduction before any other source, even if the season doesn't contain the item.
        if (!isLocked && GameSceneSeasonPass.CanShowStartScreen)
            return () => scene.ShowSeasonPassScreen();
        return FindAward(stack, isLocked) is { } award ? () => scene.ShowAward(award) : null;
    }

    static SeasonPassProgress.SearchAwardData? FindAward(ItemStack stack, bool isLocked) =>
        (isLocked ? Season?.GetLockedAwards() : Season?.GetAvailableAwards())?.FirstOrDefault(award => award.stack.EqualsType(stack));

    /// <summary>Chooses an offer that belongs to the season. The starter pack at its full price has a screen of its own.</summary>
    static Func<Task>? FindSeasonOffer(PromoBehaviour[] offers, ScreenType source)
    {
        if (Season?.data is not { } data)
            return null;
        if (offers.FirstOrDefault(offer => offer.Data == data.offerFeed || offer.Data == data.starterPackDiscount) is { } own)
            return () => own.ShowScreen();
        return offers.Any(offer => offer.Data == data.starterPack) ? () => ScreenController.Screen<SeasonPassOfferScreen>().Show(source) : null;
    }
}
