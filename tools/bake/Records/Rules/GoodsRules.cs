namespace Corvane.Bake.Records.Rules;

/// <summary>Checks that players can obtain all goods repeatedly, and that a player without any coins can still continue.</summary>
static class GoodsRules
{
    /// <summary>Adds an error to the design for each broken rule.</summary>
    public static void Check(Design design)
    {
        foreach (var good in design.All<ItemData>())
            CheckGood(design, good);
        foreach (var recipes in design.All<BuildingRecipesData>())
            foreach (var recipe in recipes.elements)
            {
                design.Expect(design.Goods.AreObtainable(recipe.cost, recipe.level), recipes,
                    $"recipe {(int)recipe.fileId} is available before its ingredients");
                design.Expect(recipe.duration.value > 0, recipes, $"recipe {(int)recipe.fileId} has no duration");
            }
        var crops = design.All<FarmRecipesData>().Single();
        CheckGrowth(design, crops);
        CheckUses(design, crops);
        foreach (var mill in design.All<ManufactureData>())
            CheckMill(design, mill);
    }

    static void CheckGood(Design design, ItemData good)
    {
        // The price of a coin in diamonds, which the records call cash.
        float cashPerCoin = design.Settings.currencyCashCost.money;
        design.Expect(good.complexity >= 1 && good.expCount >= 1, good, "complexity and expCount must be at least 1");
        design.Expect(good.cashCost >= good.moneyCount * cashPerCoin, good,
            "cashCost is too low: players could buy it for cash, sell it, and get more coins than in the bank");
        design.Expect(design.Goods[good] != GoodsLevels.Never, good, "players can't obtain it repeatedly");
    }

    /// <summary>Checks how long crops grow, and that players can always sow one, even without coins.</summary>
    static void CheckGrowth(Design design, FarmRecipesData crops)
    {
        // Crops of the same level stay in the order of their list, in which the faster one must come first.
        var durations = crops.elements.OrderBy(crop => crop.level).Select(crop => crop.duration.value).ToList();
        design.Expect(durations.SequenceEqual(durations.Order()), crops, "crops of higher levels must not grow faster than those of lower levels");
        // When the durations are sorted, the last one is the longest, and the third one is the longest of the first three.
        design.Expect(durations[^1] < GameTime.DAY, crops, "a crop needs a day or longer to grow");
        design.Expect(durations[2] <= 15 * GameTime.MINUTE, crops, "one of the first three crops needs more than 15 minutes to grow");
        design.Expect(crops.elements.Any(crop => crop.level == 1 && crop.cost.Length == 0), crops,
            "one crop of level 1 must be free. Otherwise players without coins couldn't continue");
    }

    /// <summary>Checks that players need each crop for a recipe or a mill.</summary>
    static void CheckUses(Design design, FarmRecipesData crops)
    {
        var ingredients = design.All<BuildingRecipesData>().SelectMany(recipes => recipes.elements).SelectMany(recipe => recipe.cost);
        var millInputs = design.All<ManufactureData>().SelectMany(mill => mill.manufacture.incoming).Select(incoming => incoming.item);
        var used = ingredients.Concat(millInputs).Select(stack => stack.itemId).ToHashSet();
        foreach (var crop in crops.elements)
            design.Expect(used.Contains(crop.rewards[0].itemId), crops, $"no recipe and no mill uses {design.Name(crop.rewards[0].itemId)}");
    }

    static void CheckMill(Design design, ManufactureData mill)
    {
        var settings = mill.manufacture;
        // With a single slot, the mill couldn't finish another portion of feed until the player collects the first.
        bool hasEnoughSlots = settings.slotCount >= 2;
        // The tutorial about feed fills the mill, except for three loads of wheat that the player adds.
        bool hasRoomForWheat = settings.capacity >= 3 * settings.GetPoints(design.Settings.items.wheat);
        design.Expect(hasEnoughSlots && hasRoomForWheat, mill, "slotCount must be at least 2, and capacity must be enough for three units of wheat");
    }
}
