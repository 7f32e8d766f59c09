using Corvane.Modules;

namespace Corvane.Gui.Shell;

/// <summary>What a level has opened for the player.</summary>
static class LevelNews
{
    public enum Kind
    {
        New,

        /// <summary>The player may have one more of it.</summary>
        Increase,

        /// <summary>It can grow.</summary>
        Upgrade,
    }

    public readonly record struct Entry(string Icon, LString Name, Kind Kind);

    /// <summary>The town first, then the farm, then goods.</summary>
    public static IEnumerable<Entry> Find(int level) => [.. FindInCity(level), .. FindInShop(ShopData.Instance.pages, level), .. FindGoods(ShopData.Instance.pages, level)];

    static IEnumerable<Entry> FindInShop(IEnumerable<ShopPageData> pages, int level)
    {
        foreach (var page in pages)
        {
            foreach (var entity in page.availableElements.OfType<ShopEntityItemData>().Select(offer => offer.EntityData!))
            {
                int owned = entity is BuildingData building ? building.InstanceCount : -1;
                if (entity.GetPerInstanceData(owned).requiredLevel == level)
                    yield return new(entity.icon.guid, entity.caption, owned > 0 ? Kind.Increase : Kind.New);
            }
            foreach (var entry in FindInShop(page.pages, level))
                yield return entry;
        }
    }

    static IEnumerable<Entry> FindGoods(IEnumerable<ShopPageData> pages, int level) => pages
        .SelectMany(page => page.availableElements.Concat(page.pages.SelectMany(below => below.availableElements)))
        .OfType<ShopEntityItemData>()
        .SelectMany(offer => (offer.EntityData as ProductionBuildingData)?.recipes?.elements ?? [])
        .Where(recipe => recipe.level == level)
        .Select(recipe => recipe.rewards[0].item)
        .OfType<ItemData>()
        .Distinct()
        .Select(item => new Entry(item.icon.guid, item.caption, Kind.New));

    static IEnumerable<Entry> FindInCity(int level)
    {
        var listed = new HashSet<CitySlotData>();
        foreach (var slot in PlayerCity.InstanceReadonly.slots.Values.OfType<PlayerCitySlotBuilding>())
            if (slot.SceneData is { SlotData: { } data } place && place.DistrictId <= PlayerCity.InstanceReadonly.lastDistrict && slot.CanUpgrade
                && (place.requiredLevel == level || slot.LevelData?.requiredLevel == level) && listed.Add(data))
                yield return new(data.mainView.guid, data.caption, slot.IsBuilt ? Kind.Upgrade : Kind.New);
    }
}
