using Corvane.Town;
using static Corvane.Gui.Shell.UnlockedView;

namespace Corvane.Gui.Shell;

/// <summary>What a level has opened for the player.</summary>
static class LevelNews
{
    static readonly Lkey AvailableAtShop = "Доступно в магазине";
    static readonly Lkey AvailableForBuild = "Открыто строительство в городе";

    /// <summary>The town first, then the farm, then goods.</summary>
    public static IEnumerable<Data> Find(int level) =>
        GetShopUnlocked(ShopData.Instance.pages, level).Concat(GetCityUnlocked(level)).OrderBy(news => news.Order);

    static IEnumerable<Data> GetShopUnlocked(IEnumerable<ShopPageData> pages, int level)
    {
        foreach (var page in pages)
        {
            foreach (var entity in page.availableElements.OfType<ShopEntityItemData>().Select(offer => offer.EntityData!))
            {
                int owned = entity is BuildingData building ? building.InstanceCount : -1;
                foreach (var good in GetUnlockedRecipes((entity as ProductionBuildingData)?.recipes, level))
                    yield return good;
                if (entity.GetPerInstanceData(owned).requiredLevel == level)
                    yield return new(owned > 0 ? UnlockType.Increase : UnlockType.New, entity.caption, AvailableAtShop, entity.view, isCity: false);
            }
            foreach (var entry in GetShopUnlocked(page.pages, level))
                yield return entry;
        }
    }

    /// <summary>Another way to make what could be made before is nothing new.</summary>
    static IEnumerable<Data> GetUnlockedRecipes(BuildingRecipesData? recipes, int level) => (recipes?.elements ?? [])
        .GroupBy(recipe => recipe.rewards[0].item)
        .Where(ways => ways.Key != null && ways.Min(recipe => recipe.level) == level)
        .Select(ways => new Data(UnlockType.New, ways.Key!.caption, ways.Key.description, ways.Key.icon));

    static IEnumerable<Data> GetCityUnlocked(int level)
    {
        var listed = new HashSet<CitySlotData>();
        foreach (var building in GameScenePlayerCity.Get()?.GetSlots<CityBuildingBehaviour>() ?? [])
            if (building is { Interactable: true, canUpgrade: true } && (building.sceneSlot.requiredLevel == level || building.levelData.requiredLevel == level) && listed.Add(building.slotData))
                yield return building.isBuilt
                    ? new(UnlockType.Upgrade, building.slotData.caption, AvailableForBuild, building.GetDefaultView(), isCity: true, building.clientLevel + 1)
                    : new(IsBuiltElsewhere(building) ? UnlockType.Increase : UnlockType.New, building.slotData.caption, AvailableForBuild, building.slotData.mainView, isCity: true);
    }

    static bool IsBuiltElsewhere(CityBuildingBehaviour building) =>
        GameScenePlayerCity.Get()!.GetSlots(building.slotData.itemId).Any(other => other is CityBuildingBehaviour { Interactable: true, isBuilt: true });
}
