namespace Corvane.Bake.Records.Rules;

/// <summary>Checks that all goods can be produced, and that a player without any coins can still continue.</summary>
static class GoodsRules
{
    public static void Check(Design design)
    {
        float cashPerMoney = design.Settings.currencyCashCost.money;
        foreach (var good in design.All<ItemData>())
        {
            design.Expect(good.complexity >= 1 && good.expCount >= 1, good, "its complexity and its experience should be 1 at least");
            design.Expect(good.cashCost >= good.moneyCount * cashPerMoney, good, "bought for cash and sold, it gives more money than the bank");
            design.Expect(design.Goods[good] != GoodsLevels.Never, good, "there is no way to get it again");
        }
        foreach (var recipes in design.All<BuildingRecipesData>())
            foreach (var recipe in recipes.elements)
            {
                design.Expect(design.Goods.AreThere(recipe.cost, recipe.level), recipes, $"recipe {(int)recipe.fileId} opens before its ingredients");
                design.Expect(recipe.duration.value > 0, recipes, $"recipe {(int)recipe.fileId} takes no time");
            }
        CheckCrops(design, design.All<FarmRecipesData>().Single());
        foreach (var mill in design.All<ManufactureData>())
            design.Expect(mill.manufacture.slotCount >= 2 && mill.manufacture.capacity >= 3 * mill.manufacture.GetPoints(design.Settings.items.wheat), mill,
                "it should hold two loads, and a load should take three units of wheat");
    }

    static void CheckCrops(Design design, FarmRecipesData crops)
    {
        var durations = crops.elements.OrderBy(crop => crop.level).Select(crop => crop.duration.value).ToList();
        design.Expect(durations.SequenceEqual(durations.Order()), crops, "later crops should grow longer");
        design.Expect(durations[^1] < GameTime.DAY, crops, "every crop should be ripe within a day");
        design.Expect(durations[2] <= 15 * GameTime.MINUTE, crops, "the first three crops should be quick");
        design.Expect(crops.elements.Any(crop => crop.level == 1 && crop.cost.Length == 0), crops, "one crop should be free from the start, as the way out of an empty purse");

        var used = design.All<BuildingRecipesData>().SelectMany(recipes => recipes.elements).SelectMany(recipe => recipe.cost)
            .Concat(design.All<ManufactureData>().SelectMany(mill => mill.manufacture.incoming).Select(incoming => incoming.item))
            .Select(stack => stack.itemId).ToHashSet();
        foreach (var crop in crops.elements)
            design.Expect(used.Contains(crop.rewards[0].itemId), crops, $"nothing is made of {design.Name(crop.rewards[0].itemId)}");
    }
}
