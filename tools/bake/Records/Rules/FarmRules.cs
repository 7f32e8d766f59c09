/*
 * Tests whether the records of the farm fit together and adds a message to the given Design for
 * what doesn't. Check passes the home scene through three stages: the shape, links and prices of
 * the areas, then the placement of what a new farm starts with, then the free land at each level.
 * After that it tests plants and building copies itself. The stages share no state besides the
 * design, so one failing doesn't stop the next.
 */
namespace Corvane.Bake.Records.Rules;

/// <summary>Checks the areas and buildings of the farm, especially that players have room for everything that they can buy.</summary>
static class FarmRules
{
    /// <summary>The share of the farm's land that must remain free for paths and decorations.</summary>
    const float Spare = .2f;

    public static void Check(Design design)
    {
        var farm = design.Settings.homeScene;
        CheckAreas(design, farm);
        CheckStart(design, farm);
        CheckRoom(design, farm);
        foreach (var crops in design.All<BuildingRecipesData>().Where(recipes => recipes.ItemSource is ItemSource.Field or ItemSource.Tree))
            foreach (var crop in crops.elements)
                design.Expect(!crop.progressView.IsNull(), crops, $"recipe {(int)crop.fileId} has no progressView, so its plants would be invisible");
        foreach (var building in design.All<BuildingData>())
        {
            // Copies of a building on a new farm also use up entries of perInstanceData: with 3 in
            // initialMap, it needs at least 3.
            design.Expect(building.perInstanceData.Length >= farm.initialMap.Count(entry => entry.entityData == building), building,
                "new farms contain more of these buildings than perInstanceData has entries");
            foreach (var copy in building.perInstanceData)
                design.Expect(copy.requiredPopulation <= design.Growth.Population(copy.requiredLevel), building,
                    $"at level {copy.requiredLevel} the town can't have {copy.requiredPopulation} people");
        }
    }

    static void CheckAreas(Design design, HomeSceneData farm)
    {
        var taken = new HashSet<Vector2Int>();
        for (int i = 0; i < farm.expansions.Length; i++)
        {
            var area = farm.expansions[i];
            // Add returns false for a cell that an earlier area has claimed, which is how overlaps
            // show up.
            design.Expect(area.rect.Cells.All(cell => farm.fullSize.Contains(cell) && taken.Add(cell)), farm,
                $"area {i} extends beyond the farm or overlaps another area");
            // Links must go both ways: if area 2 lists area 5, area 5 must list area 2. The
            // numbers are indexes into expansions.
            design.Expect(area.neighbours.All(neighbour => farm.expansions[neighbour].neighbours.Contains(i)), farm,
                $"a neighbour of area {i} doesn't list area {i} as its neighbour");
        }

        var reached = farm.expansions.Where(area => area.initial).ToHashSet();
        design.Expect(farm.expansions[0].initial, farm, "area 0 must be unlocked from the start");
        var prices = design.One<ExpansionsConfig>();
        // Must come before the loop below, while the set still holds just the initial areas. With
        // 20 areas, 4 of them initial, 16 prices are needed.
        design.Expect(prices.farm.Length == farm.expansions.Length - reached.Count, prices,
            $"{prices.farm.Length} areas have a price, but players can buy {farm.expansions.Length - reached.Count}");
        foreach (var price in prices.farm)
            design.Expect(price.prerequisites.population <= design.Growth.Population(price.prerequisites.level), prices,
                $"at level {price.prerequisites.level} the town can't have {price.prerequisites.population} people");

        // Adds neighbours until a pass finds nothing new. In a chain of areas 0, 1 and 2 that
        // starts with 0, the count grows from 1 to 2 to 3, and the third pass ends the loop.
        // ToList is needed because UnionWith would otherwise change the set while it is being
        // enumerated.
        for (int before = 0; before < reached.Count;)
        {
            before = reached.Count;
            reached.UnionWith(reached.SelectMany(area => area.neighbours).Select(neighbour => farm.expansions[neighbour]).ToList());
        }
        design.Expect(reached.Count == farm.expansions.Length, farm, "some areas aren't connected to the initial ones, so players can't buy them");
    }

    static void CheckStart(Design design, HomeSceneData farm)
    {
        // Shrinks with each placement below, so two things on the same cell are noticed. The
        // bakery comes last and has to fit into what the initial map leaves.
        var free = farm.expansions.Where(area => area.initial).SelectMany(area => area.rect.Cells).ToHashSet();
        foreach (var entry in farm.initialMap)
            design.Expect(TryTake(free, entry.entityData, new(entry.x, entry.y)), farm,
                $"there is no room for {entry.entityData.name} at {entry.x}, {entry.y}");

        var tutorial = design.One<TutorialData>();
        var bakery = design.Settings.entities.bakeryVariant.item!;
        var focus = tutorial.bakeryCameraFocus;
        // The focus is the middle of the bakery, but TryTake needs its corner. With a width of 3
        // and a focus at 10.5, the corner is 10 - 1 = 9.
        design.Expect(TryTake(free, bakery, new((int)focus.X - bakery.SizeInt.X / 2, (int)focus.Y - bakery.SizeInt.Y / 2)), tutorial,
            "there is no room for the bakery at bakeryCameraFocus");
    }

    /// <summary>
    /// Remove returns false for a cell that is locked or already occupied. Cells taken before such
    /// a failure stay taken.
    /// </summary>
    static bool TryTake(HashSet<Vector2Int> free, PlayerEntityData entity, Vector2Int corner) =>
        new RectInt(corner.x, corner.y, entity.SizeInt.X, entity.SizeInt.Y).Cells.ToList().All(free.Remove);

    static void CheckRoom(Design design, HomeSceneData farm)
    {
        int open = farm.expansions.Where(area => area.initial).Sum(Size);
        // Counts each bought area as the smallest one for sale, so the result holds whichever
        // areas players choose first. At least one area must be for sale, as Min throws on an
        // empty sequence.
        int toBuy = farm.expansions.Where(area => !area.initial).Min(Size);
        var buildings = design.All<ProductionBuildingData>().Concat<BuildingData>(design.All<ManufactureData>()).ToList();
        for (int level = 1; level <= design.Settings.levels.Length; level++)
        {
            // Adds up the copies unlocked at this level or earlier, as if players had built them
            // all.
            int needed = buildings.Sum(building =>
                building.SizeInt.X * building.SizeInt.Y * building.perInstanceData.Count(copy => copy.requiredLevel <= level));
            int land = open + toBuy * design.One<ExpansionsConfig>().farm.Count(price => price.prerequisites.level <= level);
            // With 400 open cells and 5 purchasable areas of 64, the land is 720 cells, of which
            // buildings may cover about 576.
            design.Expect(needed <= land * (1 - Spare), farm,
                $"at level {level} the buildings that players can buy need {needed} of {land} cells, which leaves too little free land");
        }
    }

    static int Size(ExpansionData area) => area.rect.width * area.rect.height;
}
