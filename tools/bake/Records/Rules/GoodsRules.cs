namespace Corvane.Bake.Records.Rules;

/// <summary>Checks that players can obtain all goods repeatedly, and that a player without any coins can still continue.</summary>
static class GoodsRules
{
    public static void Check(Design design)
    {
        float cashPerMoney = design.Settings.currencyCashCost.money;
        foreach (var good in design.All<ItemData>())
        {
            design.Expect(good.complexity >= 1 && good.expCount >= 1, good, "complexity and expCount must be at least 1");
            design.Expect(good.cashCost >= good.moneyCount * cashPerMoney, good,
                "cashCost is too low: players could buy it for cash, sell it, and get more coins than in the bank");
            design.Expect(design.Goods[good] != GoodsLevels.Never, good, "players can't obtain it repeatedly");
        }
        foreach (var recipes in design.All<BuildingRecipesData>())
            foreach (var recipe in recipes.elements)
            {
                design.Expect(design.Goods.AreObtainable(recipe.cost, recipe.level), recipes,
                    $"recipe {(int)recipe.fileId} is available before its ingredients");
                design.Expect(recipe.duration.value > 0, recipes, $"recipe {(int)recipe.fileId} has no duration");
            }
        CheckCrops(design, design.All<FarmRecipesData>().Single());
        foreach (var mill in design.All<ManufactureData>())
            design.Expect(mill.manufacture.slotCount >= 2 && mill.manufacture.capacity >= 3 * mill.manufacture.GetPoints(design.Settings.items.wheat), mill,
                "slotCount must be at least 2, and capacity must be enough for three units of wheat");
    }

    static void CheckCrops(Design design, FarmRecipesData crops)
    {
        var durations = crops.elements.OrderBy(crop => crop.level).Select(crop => crop.duration.value).ToList();
        design.Expect(durations.SequenceEqual(durations.Order()), crops, "crops of higher levels must not grow faster than those of lower levels");
        design.Expect(durations[^1] < GameTime.DAY, crops, "a crop needs a day or longer to grow");
        design.Expect(durations[2] <= 15 * GameTime.MINUTE, crops, "one of the first three crops needs more than 15 minutes to grow");
        design.Expect(crops.elements.Any(crop => crop.level == 1 && crop.cost.Length == 0), crops,
            "one crop of level 1 must be free. Otherwise players without coins couldn't continue");

        var used = design.All<BuildingRecipesData>().SelectMany(recipes => recipes.elements).SelectMany(recipe => recipe.cost)
            .Concat(design.All<ManufactureData>().SelectMany(mill => mill.manufacture.incoming).Select(incoming => incoming.item))
            .Select(stack => stack.itemId).ToHashSet();
        foreach (var crop in crops.elements)
            design.Expect(used.Contains(crop.rewards[0].itemId), crops, $"no recipe and no mill uses {design.Name(crop.rewards[0].itemId)}");
    }
}
