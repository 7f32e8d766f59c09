/*
 * Compares what the content offers with the player level at which each feature opens. Check
 * fetches the one record of each feature and passes it to a method of its own, which gets that
 * level from TownGrowth.OpeningLevel and tests goods, islands or decorations against it. For ships
 * and planes, the number at the last player level is also compared with the list of prices. The
 * four methods share no state.
 */
namespace Corvane.Bake.Records.Rules;

/// <summary>Checks that the market, port, islands and architecture bureau have enough to offer when they open, and that every purchase has a price.</summary>
static class TradeRules
{
    public static void Check(Design design)
    {
        CheckMarket(design, design.One<MarketData>());
        CheckPort(design, design.One<CargoportConfig>());
        CheckIslands(design, design.One<HydroplaneData>());
        CheckBureau(design, design.One<ArchitectureBureauData>());
    }

    static void CheckMarket(Design design, MarketData market)
    {
        // The later of the lot's level and the building's first level counts, so a lot at 5 with a
        // building at 8 opens at 8. The call throws if the town has no lot for the building.
        int opens = TownGrowth.OpeningLevel(design, market.needCitySlot);
        design.Expect(design.All<ItemData>().Count(good => design.Goods[good] <= opens) >= 5, market, "it offers fewer than five goods when it opens");
        design.Expect(market.defaultGenerator.weightLossFactor > 1, market,
            "weightLossFactor must be greater than 1, so that goods that are already on offer become less likely");
        foreach (var bundles in design.All<MarketSpecialOffersData>())
            foreach (var bundle in bundles.elements)
            {
                design.Expect(design.Goods.AreObtainable(bundle.reward, bundle.level), bundles,
                    $"bundle {(int)bundle.fileId} contains goods that aren't available at level {bundle.level}");
                // Equal prices fail, too: 50 instead of 50 is no discount.
                design.Expect(bundle.cashCost < bundle.baseCashCost, bundles, $"bundle {(int)bundle.fileId} has no discount");
            }
    }

    static void CheckPort(Design design, CargoportConfig port)
    {
        int opens = TownGrowth.OpeningLevel(design, port.requireBuilding.item!), top = design.Settings.levels.Length;
        foreach (var order in port.firstOrders)
            design.Expect(design.Goods.AreObtainable(order.required.Select(cargo => cargo.item), opens), port,
                "one of the first ships asks for goods too early");
        // The pattern needs at least one pool, so an empty list also fails.
        design.Expect(port.awardPools is [.., { repeat: 0 }] && port.RoundTime.Length > 0, port,
            "the last of awardPools must have repeat 0, so that it never ends, and RoundTime must not be empty");
        // Starting ships need no price, and each further one uses an entry of shipCost. With 2 at
        // the start and 3 prices, up to 5 ships pass.
        design.Expect(port.shipsCountByLevel.GetAtLevel(top) <= port.shipsCountByLevel.starting + port.shipCost.Length, port, "some ships have no price");
    }

    static void CheckIslands(Design design, HydroplaneData planes)
    {
        int opens = TownGrowth.OpeningLevel(design, planes.needCitySlot), top = design.Settings.levels.Length;
        design.Expect(planes.planesCountByLevel.GetAtLevel(top) <= planes.planesCountByLevel.starting + planes.planeCosts.Length, planes,
            "some planes have no price");
        design.Expect(planes.islands[0].item!.allowOnStart, planes, "allowOnStart must be true for the first island");
        // An island that opens at the same level as the pier passes.
        foreach (var island in planes.islands)
            design.Expect(island.item!.requiredLevel >= opens, island.item!, "it is available before the pier of the planes");
    }

    static void CheckBureau(Design design, ArchitectureBureauData bureau)
    {
        int opens = TownGrowth.OpeningLevel(design, bureau.needCitySlot);
        // Only the first reward of a recipe counts, and Distinct counts a good with several
        // recipes once.
        int made = design.All<BuildingRecipesData>().SelectMany(recipes => recipes.elements).Where(recipe => recipe.level <= bureau.GetItemsLevel(opens))
            .Select(recipe => recipe.rewards[0].itemId).Distinct().Count();
        // This is the largest possible series without a repeated good: 3 orders with up to 4 slots
        // would need 12 goods.
        design.Expect(made >= bureau.ordersCount * bureau.slotCountWeights.Max(row => row.item), bureau,
            $"players can make only {made} goods when it opens, which is too few for a series of orders");
        design.Expect(bureau.tutorialDecorReward!.levels[0].requiredLevel <= opens, bureau,
            "players can't build tutorialDecorReward yet when the bureau opens");

        var decors = design.All<CitySurpriseDecorSlotData>().ToList();
        foreach (var chest in bureau.chests)
        {
            design.Expect(bureau.ordersReward.rewards.Any(reward => reward == chest.cost), chest, "the bureau's orders never give what it costs");
            // All is true for a chest without rarities, but the next check rejects such a chest,
            // because Any then finds no decoration.
            design.Expect(chest.RarityKeys.All(rarity => decors.Any(decor => decor.rarity == rarity)), chest, "it contains a rarity that no decoration has");
            // One decoration of any of the chest's rarities is enough here. The others may become
            // available later.
            design.Expect(decors.Any(decor => chest.RarityKeys.Contains(decor.rarity) && decor.levels[0].requiredLevel <= opens), chest,
                "it would be empty when the bureau opens");
        }
    }
}
