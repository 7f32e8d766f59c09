/*
 * Turns an entry of the tips data into the Tip subclass that holds its conditions and its way of
 * appearing. WorldLoaded calls this for each unfinished entry, after it has skipped repeated ids,
 * and adds the result to the list that Run searches. Priority comes from the order of the data, so
 * the order of the cases here has no effect.
 */
namespace Corvane.Story;

// Creates the object for each tip. Tips of the same kind share a class and differ only in their data.
public sealed partial class GameSceneTips
{
    /// <summary>
    /// Throws for an id without a case. WorldLoaded doesn't catch that, so it would end before it
    /// calls Run, and no tip would appear. Add the case before the data uses a new id.
    /// </summary>
    public static Tip CreateTip(TipData data)
    {
        var entities = GlobalConfigs.Instance.entities;
        var characters = GlobalConfigs.Instance.characters;
        // For example, both tips about Ray's scaffolding pass district 0 and differ in text and
        // level: 0 for the house, 1 for its upgrade.
        return data.id switch
        {
            TipId.SowField => new TipSowField(data),
            TipId.FeedCows => new TipFeedCows(data),
            TipId.BuildMilkFactory => new TipBuildBuilding(data, entities.milkFactory, TipTexts.BuildMilkFactory),
            TipId.BuildChickenCoop => new TipBuildBuilding(data, entities.chickenCoop, TipTexts.BuildChickenCoop),
            TipId.RebuildAppleTree => new TipRebuildAppleTree(data),
            TipId.BuildAppleTree => new TipBuildAppleTree(data),
            TipId.CollectApple => new TipCollectApple(data),
            TipId.CollectField => new TipCollectField(data),
            TipId.BuildSugarFactory => new TipBuildBuilding(data, entities.sugarFactory, TipTexts.BuildSugarFactory),
            TipId.BuildBeverageFactory => new TipBuildBuilding(data, entities.beverageFactory, TipTexts.BuildBeverageFactory),
            TipId.CollectGrass => new TipCollectGrass(data),
            TipId.CollectBread => new TipCollectBread(data),
            TipId.CollectOrder => new TipCollectOrder(data),
            TipId.ScaffoldSmallHouse => new TipScaffoldCityRemove(data, TipTexts.ScaffoldSmallHouse, characters.lily, district: 0, level: 1),
            TipId.BuildSnackFactory => new TipBuildBuilding(data, entities.snackFactory, TipTexts.BuildSnackFactory),
            TipId.HouseProsperity => new TipHouseProsperity(data),
            TipId.CottageProsperity => new TipCottageProsperity(data),
            TipId.ScaffoldRayHouse => new TipScaffoldCityRemove(data, TipTexts.ScaffoldRayHouse, characters.ray, district: 0, level: 0),
            TipId.ScaffoldRayHouseUpgrade => new TipScaffoldCityRemove(data, TipTexts.ScaffoldRayHouseUpgrade, characters.ray, district: 0, level: 1),
            TipId.BuyCows => new TipBuyCows(data),
            TipId.ProduceBread => new TipProduceBread(data),
            TipId.BuildLamasMill => new TipBuildLamasMill(data),
            _ => throw new ArgumentOutOfRangeException(nameof(data), data.id, null),
        };
    }
}
