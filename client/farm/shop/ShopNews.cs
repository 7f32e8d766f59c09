using static Corvane.Gui.Shell.UnlockedView;

namespace Corvane.Gui.Farm;

/// <summary>Finds what a new player level has unlocked in the shop: objects for the farm, and the goods that they can produce.</summary>
static class ShopNews
{
    static readonly Lkey AvailableAtShop = "You can find it in the shop.";

    public static IEnumerable<Data> Find(int level) => Find(ShopData.Instance.pages, level);

    static IEnumerable<Data> Find(IEnumerable<ShopPageData> pages, int level)
    {
        foreach (var page in pages)
        {
            foreach (var entity in page.availableElements.OfType<ShopEntityItemData>().Select(offer => offer.EntityData!))
            {
                int owned = entity is BuildingData building ? building.InstanceCount : -1;
                foreach (var good in FindGoods((entity as ProductionBuildingData)?.recipes, level))
                    yield return good;
                if (entity.GetPerInstanceData(owned).requiredLevel == level)
                    yield return new(owned > 0 ? UnlockType.Increase : UnlockType.New, entity.caption, AvailableAtShop, entity.view, isCity: false);
            }
            foreach (var entry in Find(page.pages, level))
                yield return entry;
        }
    }

    /// <summary>Returns the products that can be made from this level on. A product that already had a recipe isn't new.</summary>
    static IEnumerable<Data> FindGoods(BuildingRecipesData? recipes, int level) => (recipes?.elements ?? [])
        .GroupBy(recipe => recipe.rewards[0].item)
        .Where(group => group.Key != null && group.Min(recipe => recipe.level) == level)
        .Select(group => new Data(UnlockType.New, group.Key!.caption, group.Key.description, group.Key.icon));
}
