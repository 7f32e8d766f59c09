namespace Corvane.Bake.Records.Rules;

/// <summary>Checks that the market, the port, the islands and the bureau have enough to offer when they open, and that every purchase there has a price.</summary>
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
        int opens = TownGrowth.OpeningLevel(design, market.needCitySlot);
        design.Expect(design.All<ItemData>().Count(good => design.Goods[good] <= opens) >= 5, market, "it opens with fewer than five goods");
        design.Expect(market.defaultGenerator.weightLossFactor > 1, market, "goods that are on offer should become rarer");
        foreach (var bundles in design.All<MarketSpecialOffersData>())
            foreach (var bundle in bundles.elements)
            {
                design.Expect(design.Goods.AreThere(bundle.reward, bundle.level), bundles, $"bundle {(int)bundle.fileId} has goods of a later level");
                design.Expect(bundle.cashCost < bundle.baseCashCost, bundles, $"bundle {(int)bundle.fileId} has no discount");
            }
    }

    static void CheckPort(Design design, CargoportConfig port)
    {
        int opens = TownGrowth.OpeningLevel(design, port.requireBuilding.item!), top = design.Settings.levels.Length;
        foreach (var order in port.firstOrders)
            design.Expect(design.Goods.AreThere(order.required.Select(cargo => cargo.item), opens), port, "one of the first ships asks for goods too early");
        design.Expect(port.awardPools is [.., { repeat: 0 }] && port.RoundTime.Length > 0, port, "the last pool of awards should stay for good");
        design.Expect(port.shipsCountByLevel.GetAtLevel(top) <= port.shipsCountByLevel.starting + port.shipCost.Length, port, "a ship has no price");
    }

    static void CheckIslands(Design design, HydroplaneData planes)
    {
        int opens = TownGrowth.OpeningLevel(design, planes.needCitySlot), top = design.Settings.levels.Length;
        design.Expect(planes.planesCountByLevel.GetAtLevel(top) <= planes.planesCountByLevel.starting + planes.planeCosts.Length, planes, "a plane has no price");
        design.Expect(planes.islands[0].item!.allowOnStart, planes, "the first island should be open from the start");
        foreach (var island in planes.islands)
            design.Expect(island.item!.requiredLevel >= opens, island.item!, "it opens before the pier");
    }

    static void CheckBureau(Design design, ArchitectureBureauData bureau)
    {
        int opens = TownGrowth.OpeningLevel(design, bureau.needCitySlot);
        int made = design.All<BuildingRecipesData>().SelectMany(recipes => recipes.elements).Where(recipe => recipe.level <= bureau.GetItemsLevel(opens))
            .Select(recipe => recipe.rewards[0].itemId).Distinct().Count();
        design.Expect(made >= bureau.ordersCount * bureau.slotCountWeights.Max(row => row.item), bureau, $"{made} goods are too few for a series of orders");
        design.Expect(bureau.tutorialDecorReward!.levels[0].requiredLevel <= opens, bureau, "the first decoration can't be built yet");

        var decors = design.All<CitySurpriseDecorSlotData>().ToList();
        foreach (var chest in bureau.chests)
        {
            design.Expect(bureau.ordersReward.rewards.Any(reward => reward == chest.cost), chest, "the bureau's own orders never pay for it");
            design.Expect(chest.RarityKeys.All(rarity => decors.Any(decor => decor.rarity == rarity)), chest, "it promises a rarity that no decoration has");
            design.Expect(decors.Any(decor => chest.RarityKeys.Contains(decor.rarity) && decor.levels[0].requiredLevel <= opens), chest, "it would be empty when the bureau opens");
        }
    }
}
