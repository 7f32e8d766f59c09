namespace Corvane.Gui.Farm;

/// <summary>Collects and sorts what the shop offers on its pages.</summary>
static class ShopOffers
{
    /// <summary>Offers with these unmet requirements come last, in this order. "Limit" means that the player can't own more.</summary>
    static readonly Requirement.Type?[] LastRequirements = [Requirement.Type.Level, Requirement.Type.District, Requirement.Type.Limit];

    /// <summary>Returns the offers of a page: first objects in storage, then awards of the season, then those that the player can buy, then the rest.</summary>
    public static IEnumerable<IShopEntityItem> Of(ShopPageData page)
    {
        List<IShopEntityItem> offers = [.. page.availableElements.OfType<IShopEntityItem>()];
        if (page == ShopData.Instance.decorPage)
            offers.AddRange(GetAwardedDecors().ExceptBy(offers.Select(offer => offer.EntityData), offer => offer.EntityData));
        return from offer in offers
               let missing = ((IShopItem)offer).GetRequirement()
               let isField = offer.EntityData!.Equals(GlobalConfigs.Instance.entities.field)
               // "Descending" puts those offers first for which the condition is true.
               orderby offer.FromInventory() descending,
                   (offer is AwardedDecorItem) descending,
                   missing == null descending,
                   Array.IndexOf(LastRequirements, missing?.type), // -1 for other requirements, so that they come first.
                   missing?.value ?? 0,
                   isField descending
               select offer;
    }

    /// <summary>Returns the decorations in storage, and those that the player can still get from the current season.</summary>
    static IEnumerable<AwardedDecorItem> GetAwardedDecors()
    {
        var owned = Inventory.InstanceReadonly.GetAvailableItems<DecorData>().Select(decor => new AwardedDecorItem(decor));
        return SeasonPass.InstanceReadonly.progress is { completed: false } season
            ? owned.Concat(season.GetNotReceivedAwardsByType(StackType.FarmDecor)
                .Select(award => new AwardedDecorItem(award.stack.decorData, AwardedDecorItem.AwardType.SeasonPass)))
            : owned;
    }
}
