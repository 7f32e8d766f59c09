/*
 * Compares neighbouring entries of the level, barn, price and upgrade tables, so that no step in
 * them is out of reach, and compares the resources of new players with their first expenses. Check
 * handles the single rules itself and leaves the barn and the prices to two helpers. Rises is the
 * shared test for tables that must grow strictly.
 */
namespace Corvane.Bake.Records.Rules;

/// <summary>Checks levels, the barn and prices: players must always have a next step that they can pay for.</summary>
static class ProgressRules
{
    public static void Check(Design design)
    {
        var settings = design.Settings;
        design.Expect(Rises(settings.levels.Select(level => level.needExp)), settings, "each level must need more experience than the previous one");
        CheckBarn(design, settings);
        CheckPrices(design, settings);

        design.Expect(StartsWith(settings.entities.bakeryVariant.item!.perInstanceData[0].shopCost), settings, "new players can't pay for the bakery");
        design.Expect(StartsWith(ItemStack.Item(settings.items.feed, 3)), settings, "new players have no feed for their cows");

        foreach (var offer in design.All<AdvertisementData>())
            design.Expect(offer.levels.All(level => level.cooldown > offer.showDuration), offer,
                "each cooldown must be longer than showDuration. Otherwise the offer would never end");
        // Reports each shared productId once, at the last package of its group.
        foreach (var twins in design.All<BankPackageData>().GroupBy(package => package.productId).Where(twins => twins.Count() > 1))
            design.Expect(false, twins.Last(), $"another package also has the productId '{twins.Key}'");

        // One stack of the player must cover a needed stack alone; smaller stacks aren't added up.
        bool StartsWith(ItemStack[] needed) => needed.All(stack => settings.newPlayerResources.Any(own => own == stack && own.amount >= stack.amount));
    }

    static void CheckBarn(Design design, GlobalConfigs settings)
    {
        var barn = settings.storage;
        design.Expect(Rises(barn.Select(level => level.storageLimit)) && barn[0].cost.Length == 0, settings,
            "each enlargement of the barn must add space, and the first size must be free");
        // Players collect these materials while the barn still has its previous size, hence i - 1.
        // The half is rounded down: with a limit of 75, the materials may take up 36 at most, as
        // 37 isn't less than 37. Coins need no space and don't count.
        for (int i = 1; i < barn.Length; i++)
            design.Expect(barn[i].cost.Where(stack => stack.stackType == StackType.Item).Sum(stack => stack.amount) < barn[i - 1].storageLimit / 2, settings,
                $"the materials for enlargement {i} must fit into less than half of the barn");
    }

    static void CheckPrices(Design design, GlobalConfigs settings)
    {
        foreach (var type in Enum.GetValues<SpeedupType>())
        {
            var prices = settings.GetSpeedupCosts(type);
            var cash = prices.Select(price => price.cash).ToList();
            // The count is tested first, because cash[0] would throw on an empty list.
            // Neighbouring prices may be equal, but times may not: 1, 1, 3 passes as cash and
            // fails as time.
            design.Expect(cash.Count > 0 && cash[0] >= 1 && cash.SequenceEqual(cash.Order()) && Rises(prices.Select(price => price.timeLeft.value)), settings,
                $"the prices for {type} must rise with the skipped time");
        }
        // The factory with the fewest slots at the start has the most left to buy. With 2 of at
        // most 9 slots, it needs 7 prices.
        int slots = design.All<FactoryRecipesData>().Min(factory => factory.baseSlotCount);
        design.Expect(settings.factorySlotCosts.Length >= settings.factoryMaxSlots - slots, settings, "some slots of factories have no price");
        // At each level, the upgrades must offer at least as many steps as the level's number. At
        // level 3, two steps may be used up, so a third must exist.
        foreach (var factory in design.All<FactoryRecipesData>())
            for (int level = 1; level < factory.levels.Length; level++)
                design.Expect(factory.upgrades!.elements.Sum(upgrade => upgrade.GetSteps(level)) >= level, factory,
                    $"after {level - 1} upgrades, no other one is available");
    }

    /// <summary>
    /// Equal neighbours fail. An empty list or a single value passes, as there is no pair to
    /// compare.
    /// </summary>
    static bool Rises(IEnumerable<int> values) => values.Zip(values.Skip(1)).All(pair => pair.First < pair.Second);
}
