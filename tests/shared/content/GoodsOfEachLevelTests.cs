/*
 * Compares what the game asks of players with what they can get, using the real content. GoodsAt
 * works out the obtainable items of a level from recipes and other sources. Orders, Offers, Cargo
 * and Series each reset one module of a test player, let it generate its requests or offers and
 * return the stacks with a label for the error message. Further tests compare the value of two
 * chests, check which goods ships need with and without a pier, and play through a series of
 * bureau orders.
 */
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks on every level that the game asks players only for items that they can get.</summary>
public class GoodsOfEachLevelTests
{
    /// <summary>
    /// Each level is tried with this many seeds, as one random result could miss a forbidden item.
    /// </summary>
    const int Seeds = 20;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OrdersOffersAndShipsContainOnlyObtainableItems(bool hasEverything)
    {
        for (int level = 1; level <= GlobalConfigs.Instance.maxLevel; level++)
            Check(level, hasEverything);
    }

    static void Check(int level, bool hasEverything)
    {
        // The new player becomes the current player of the thread, which the generators and the
        // lookups through Instance rely on.
        using var player = new TestPlayer(level);
        if (hasEverything)
        {
            GrownTown.Build(level);
            player.AddItem("plank", Inventory.InstanceReadonly.storageLimit - Inventory.InstanceReadonly.storage); // A full barn gets special orders.
        }
        // Doesn't depend on the seed, so it is worked out once per level.
        var goods = GoodsAt(level);
        for (int seed = 0; seed < Seeds; seed++)
        {
            // Seeding again for each round means that the level and seed in the error message are
            // enough to repeat a failure.
            player.Seed(seed);
            // Orders is an iterator and runs only when the loop starts. The other three do their
            // generating while the arguments are evaluated, so they draw their random numbers
            // before the orders do. Stacks without an item, such as money, pass the check.
            foreach (var (from, stack) in Orders(player).Concat(Offers(player)).Concat(Cargo(player)).Concat(Series(player)))
                Assert.True(stack.item is not { } item || goods.Contains(item), $"{from} at level {level} with seed {seed}: {stack.item?.name}");
        }
    }

    /// <summary>The town week offers both chests as awards, so neither may be worth much more than the other.</summary>
    [Fact]
    public void BarnChestIsWorthAboutAsMuchAsTheNeighbourBasket()
    {
        for (int level = 10; level <= GlobalConfigs.Instance.maxLevel; level++)
        {
            using var player = new TestPlayer(level);
            Assert.InRange(GetWorth("barnChest", level) / GetWorth("neighbourBasket", level), .85f, 1.15f);
        }
    }

    /// <summary>Returns the average value of a chest's contents, in coins.</summary>
    static float GetWorth(string name, int level)
    {
        var chest = GameData.All<FarmChest>().Single(chest => chest.name == name);
        // Kept in an array because the rows are summed twice below.
        var rows = chest.GetItems(level).ToArray();
        // Multiplies the number of draws by the weighted average value of a row, then adds the
        // fixed rewards at face value, as coins. With 2 iterations, weights 3 and 1, row values 10
        // and 30 and a fixed reward of 50, the result is 2 * (30 + 30) / 4 + 50 = 80.
        return chest.iterations * rows.Sum(row => (float)row.weight * row.item.amount * row.item.item!.moneyCount) / rows.Sum(row => row.weight)
            + chest.fixedRewards.Sum(stack => stack.amount);
    }

    /// <summary>Salt comes from planes, which need a pier. Without a pier, ships mustn't ask for goods that are made of salt.</summary>
    [Theory]
    [InlineData(false, "")]
    [InlineData(true, "pickledCabbage roastedSeeds tomatoSauce")]
    public void ShipsNeedGoodsFromPlanesOnlyOnceThereIsAPier(bool hasPier, string madeOfSalt)
    {
        int level = GlobalConfigs.Instance.maxLevel;
        using var player = new TestPlayer(level);
        GrownTown.Build(level);
        var planes = player.Module<Hydroplanes>();
        planes.boughtIslands = null;
        // The grown town may already have planes, so the case without a pier has to remove them.
        if (!hasPier)
            planes.planes = null;
        var goods = ItemsMap.Instance.AvailableForPort(level).ToHashSet();
        // Without this, an empty set would pass the case that expects no goods made of salt.
        Assert.NotEmpty(goods);
        // Leaves the goods that can't be made without planes. Their names are sorted, so the
        // expected names must be in alphabetical order too.
        Assert.Equal(madeOfSalt, string.Join(' ', goods.Except(GoodsAt(level, hasPlanes: false)).Select(item => item.name).Order()));
    }

    /// <summary>Completes a whole series of orders on the level that unlocks the architecture bureau.</summary>
    [Fact]
    public async Task BureauOrdersOfAWholeSeriesCanBeCompleted()
    {
        var player = await GamePlayer.Create();
        await player.Play(new BuildTownWithBureau { level = ArchitectureBureauData.Instance.Level });
        for (int i = 0; i < ArchitectureBureauData.Instance.ordersCount; i++)
        {
            // The order is read again in each round, since completing one moves the series on to
            // the next.
            await player.Give(player.Server<ArchitectureBureau>().order!.required);
            await player.Play(new ArchitectureBureau.CompleteOrder());
        }
        Assert.True(player.Server<ArchitectureBureau>().completed == ArchitectureBureauData.Instance.ordersCount);
    }

    /// <summary>
    /// Builds the town inside a request, so that it changes the played profile and not a separate
    /// test profile.
    /// </summary>
    sealed class BuildTownWithBureau : Module<Inventory>.Request
    {
        public int level;

        protected override void Process(Inventory inventory)
        {
            GrownTown.Build(level);
            // Starts the series only after the town is built; the loop in the test then expects an
            // order to be present.
            ArchitectureBureau.Instance.Restart();
        }
    }

    static IEnumerable<(string, ItemStack)> Orders(TestPlayer player)
    {
        var board = player.Module<Orderboard>();
        // Removes the orders of the previous seed, which could otherwise influence the generators.
        board.orders = [];
        foreach (var generator in OrderBoardConfig.Instance.Generators)
        {
            generator.OnTestGeneration(board);
            // A generator may have no order to offer, in which case it returns null and adds
            // nothing here.
            foreach (var stack in generator.TryGenerateOrder(board)?.required ?? [])
                yield return ($"{generator.Type} order", stack);
        }
    }

    static IEnumerable<(string, ItemStack)> Offers(TestPlayer player)
    {
        var market = player.Module<Market>();
        // Starts with empty slots and no cooldowns, so offers of the previous seed don't hold back
        // new ones. Every slot must be filled afterwards, because the last line reads each offer
        // without a null check.
        market.slots = new MarketOffer[MarketData.Instance.baseSlotCount];
        market.cooldownByType.Clear();
        market.GenerateOffers();
        return market.slots.SelectMany(offer => offer!.reward).Select(stack => ("Offer", stack));
    }

    static IEnumerable<(string, ItemStack)> Cargo(TestPlayer player)
    {
        var port = player.Module<Cargoport>();
        port.ships = null;
        // The bound is one more than the number of first orders, so the counter can also pass the
        // last of them and reach the orders that follow.
        port.numOrder = player.Module<RNG>().To(CargoportConfig.Instance.firstOrders.Length + 1);
        port.TryUpdateShips();
        return port.Required.Select(stack => ("Ship", stack)).ToList();
    }

    static IEnumerable<(string, ItemStack)> Series(TestPlayer player)
    {
        // Below the required progress the bureau has no orders to check.
        if (!ArchitectureBureauData.Instance.GetRequirement().Satisfied())
            return [];
        var bureau = player.Module<ArchitectureBureau>();
        bureau.Restart();
        return bureau.order!.required.Select(stack => ("Bureau", stack));
    }

    /// <summary>Returns all items that players can get at a level from recipes, planes, grass and mills, and all building materials.</summary>
    static HashSet<ItemData> GoodsAt(int level, bool hasPlanes = true)
    {
        var goods = GameData.All<HydroplaneIslandData>().Where(island => hasPlanes && island.requiredLevel <= level)
            .SelectMany(island => island.award).Select(award => award.award)
            .Concat(GameData.All<GrassEntityData>().SelectMany(grass => grass.reward))
            .Concat(GameData.All<ManufactureData>().Where(mill => mill.Level <= level).SelectMany(mill => mill.manufacture.reward))
            .Select(stack => stack.item).OfType<ItemData>()
            .Concat(GameData.All<ItemData>().Where(item => item.category is ItemData.Category.Materials or ItemData.Category.RecycleMaterials)).ToHashSet();
        // Takes the level of a building's first instance, since one building is enough to use its
        // recipes.
        var recipes = GameData.All<ProductionBuildingData>().Where(building => building.perInstanceData[0].requiredLevel <= level)
            .SelectMany(building => building.recipes!.elements).Where(recipe => recipe.level <= level).ToList();
        // Repeats until a pass adds no item; -1 makes sure that the first pass runs. If wheat
        // makes bread and bread makes cake, cake is found in the same pass or a later one,
        // depending on the order of the recipes. A recipe that needs its own product never becomes
        // available through itself. Costs without an item, such as money, count as payable.
        for (int before = -1; before < goods.Count;)
        {
            before = goods.Count;
            foreach (var recipe in recipes.Where(recipe => recipe.cost.All(stack => stack.item is not { } item || goods.Contains(item))))
                goods.UnionWith(recipe.rewards.Select(reward => reward.item!));
        }
        return goods;
    }
}
