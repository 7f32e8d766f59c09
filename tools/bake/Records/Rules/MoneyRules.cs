namespace Corvane.Bake.Records.Rules;

/// <summary>Checks that players can't make a profit by buying goods, processing them and selling the result.</summary>
sealed class MoneyRules
{
    readonly Design _design;
    readonly float _marketFactor;
    readonly Dictionary<ItemId, RecipeData> _recipes = [];
    readonly HashSet<ItemId> _sold;
    readonly Dictionary<ItemId, double> _costs = [];

    MoneyRules(Design design)
    {
        _design = design;
        var market = design.One<MarketData>();
        _marketFactor = market.defaultGenerator.costFactor.min;
        foreach (var recipe in design.All<BuildingRecipesData>().SelectMany(recipes => recipes.elements))
            if (recipe.cost.All(stack => stack.stackType != StackType.SpecialItem))
                _recipes[recipe.rewards[0].itemId] = recipe;
        _sold = [.. _recipes.Keys,
            .. design.All<ManufactureData>().SelectMany(mill => mill.manufacture.reward).Select(stack => stack.itemId),
            .. design.All<HydroplaneIslandData>().SelectMany(island => island.award).Select(award => award.award.itemId),
            .. market.materialGenerator.materialOffers.Select(offer => offer.item.itemId)];
    }

    public static void Check(Design design)
    {
        var rules = new MoneyRules(design);
        double award = rules.BestAward();
        var top = rules.MostExperience;
        string experience = $"Experience raises payments, and {top.name} has the most for its value: {top.expCount} for {top.moneyCount} coins";
        foreach (var good in design.All<ItemData>())
        {
            double cost = rules.Cost(good), income = good.moneyCount * award;
            string source = rules.CheapestIngredient(good) is { } cheapest ? $"it or its ingredients (the cheapest is {cheapest.name})" : "it";
            design.Expect(cost > income, good, FormattableString.Invariant(
                $"players could make a profit: they get {source} for {cost:0.#} coins, and orders pay up to {income:0.#}. {experience}"));
        }
        var market = design.One<MarketData>();
        foreach (var offer in market.materialGenerator.materialOffers)
            design.Expect(offer.costFactor.min > award, market, $"players could make a profit: {offer.item.name} costs less than orders pay for it");
    }

    /// <summary>The good with the most experience for its value.</summary>
    /// <remarks>Orders exchange experience for coins. If the experience of this good is too high, players could profit from many others.</remarks>
    ItemData MostExperience => _recipes.Keys.Select(Good).MaxBy(good => (float)good.expCount / good.moneyCount)!;

    /// <summary>Returns the highest payment for an order, as a multiple of the value of its goods, if the player has all upgrades.</summary>
    double BestAward()
    {
        var upgrades = _design.All<RecipesUpgradesData>().SelectMany(upgrades => upgrades.elements).Where(upgrade => upgrade.type == RecipesUpgradeType.Money);
        double upgraded = 1 + upgrades.Max(upgrade => upgrade.step * upgrade.MaxSteps) / 100.0;
        float experience = (float)MostExperience.expCount / MostExperience.moneyCount;
        var awards =
            from data in new IOrderAwardData[] { _design.One<OrderBoardConfig>().defaultGenerator, _design.One<ArchitectureBureauData>() }
            from level in Enumerable.Range(1, _design.Settings.levels.Length)
            let money = data.MoneyMultiplier.GetAtLevel(level)
            let traded = Math.Min(experience * data.ExpMultiplier.GetAtLevel(level), money / data.ExpToMoneyConversion) * data.MaxExpMoneyConversionFactor
            select money + traded * data.ExpToMoneyConversion;
        return awards.Max() * upgraded;
    }

    /// <summary>Returns the lowest cost of one unit of a good, in coins: its price in the market, or the cost of its cheapest ingredients.</summary>
    double Cost(ItemId id)
    {
        if (_costs.TryGetValue(id, out double known))
            return known;
        _costs[id] = double.PositiveInfinity; // A good can't be its own ingredient.
        double cost = _sold.Contains(id) ? Good(id).moneyCount * _marketFactor : double.PositiveInfinity;
        if (_recipes.GetValueOrDefault(id) is { } recipe && recipe.cost.Any(stack => stack.stackType == StackType.Item))
            cost = Math.Min(cost, recipe.cost.Sum(Cost) / recipe.rewards[0].amount);
        foreach (var mill in Mills(id))
            cost = Math.Min(cost, mill.incoming.Min(incoming => Cost(incoming.item) / incoming.point) * mill.capacity / mill.reward[0].amount);
        return _costs[id] = cost;
    }

    /// <summary>Returns the ingredient with the lowest cost for one unit, or null if the good has no ingredients.</summary>
    /// <remarks>If the value of one good is too low, players could profit from everything made of it. The messages lead back to that good.</remarks>
    ItemData? CheapestIngredient(ItemId id) => (_recipes.GetValueOrDefault(id)?.cost ?? [])
        .Where(stack => stack.stackType == StackType.Item)
        .Select(stack => stack.itemId)
        .Concat(Mills(id).SelectMany(mill => mill.incoming).Select(incoming => incoming.item.itemId))
        .Select(Good)
        .MinBy(ingredient => Cost(ingredient.itemId));

    double Cost(ItemStack stack) => stack.amount * (stack.stackType == StackType.Item ? Cost(stack.itemId) : 1);

    IEnumerable<ManufactureData.Manufacture> Mills(ItemId id) =>
        _design.All<ManufactureData>().Select(mill => mill.manufacture).Where(mill => mill.reward[0].itemId == id);

    ItemData Good(ItemId id) => (ItemData)_design.Find(new(StackType.Item, 1, id))!;
}
