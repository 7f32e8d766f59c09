/*
 * Exercises the ways in which a town trades: planes, ships, customer orders and the market. Tests
 * of generated content call the modules directly and repeat the generation many times, to catch
 * results that come up only now and then. Tests of rules send requests as a player, compare what
 * was paid and received, and move the clock to just before and exactly onto a limit. Since
 * requests replace orders, ships and slots, these tests read them again from the server after each
 * step.
 */
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>
/// A TestPlayer provides the state for direct calls to modules and is disposed at the end of the
/// test. A GamePlayer sends requests and has a server side, which Server reads.
/// </summary>
public class TradeTests
{
    /// <summary>An empty plane could never be unloaded, so it would never become free. The last island has only rare items.</summary>
    [Fact]
    public void NoPlaneComesBackEmpty()
    {
        using var player = new TestPlayer(level: 20);
        var plank = ItemStack.Item(ContentFiles.Get<ItemData>("plank"), 1);
        var rareIsland = new HydroplaneIslandData { award = [new() { award = plank, weight = 2 }, new() { award = plank, weight = 3 }] };
        foreach (var island in HydroplaneData.Instance.islands.Select(island => island.ToVariant()!).Append(rareIsland))
            for (int seed = 0; seed < 200; seed++)
            {
                // Seeding anew for each flight makes a failure depend only on the island and the
                // seed, not on the flights before it.
                player.Seed(seed);
                // Both bounds are inclusive: an empty cargo fails, and so does one with more
                // stacks than the plane has slots.
                Assert.InRange(Hydroplanes.GetAward(island, random: true).Count, 1, HydroplaneData.Instance.slotCount);
            }
    }

    /// <summary>The island has only one kind of goods. The plane divides them among its slots.</summary>
    [Fact]
    public void CargoKeepsItsAmountWhenDividedAmongSlots()
    {
        using var player = new TestPlayer(level: 20);
        int slots = HydroplaneData.Instance.slotCount;
        // Two more planks than slots make an uneven division likely to show. With three slots,
        // five planks must arrive as three stacks that still add up to five.
        var planks = ItemStack.Item(ContentFiles.Get<ItemData>("plank"), slots + 2);
        var cargo = Hydroplanes.GetAward(new() { award = [new() { award = planks }] }, random: false);
        Assert.Equal((slots, planks.amount), (cargo.Count, cargo.Sum(slot => slot.award.amount)));
    }

    /// <summary>The tutorial about the port promises planks.</summary>
    [Fact]
    public async Task FirstShipBringsOnlyPlanks()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 7 });
        Assert.All(player.Server<Cargoport>().ships![0]!.award, slot => Assert.Equal("plank", slot.item.item!.name));
    }

    [Fact]
    public async Task CompletedOrderIsPaidOnceAndReplaced()
    {
        var player = await GamePlayer.Create();
        var order = player.Server<Orderboard>().orders[0]!;
        Assert.Equal("Invalid orderId", (await player.Refused(new Orderboard.CollectOrderRequest { orderId = 50 })).Message);
        // The player gets exactly what the order asks for, so that the exchange can take it away
        // again.
        await player.Give(order.required);

        await player.Exchange(new Orderboard.CollectOrderRequest { orderId = 0, required = order.required }, order.required, order.award);
        // Checked right after the exchange, before further requests can add reports of their own.
        Assert.Equal("Delivery 1, OrderCompleted", player.Reported);

        // The slot is never left empty; a different i shows that another order has taken the place
        // of the completed one.
        Assert.NotEqual(order.i, player.Server<Orderboard>().orders[0]!.i);
        // The order of the two pauses matters. The completion above starts the first one, and the
        // completion at the end of the first pass starts the second.
        foreach (var cooldown in (Duration[])[OrderBoardConfig.Instance.firstCooldown, OrderBoardConfig.Instance.collectCooldown])
        {
            // Tests the limit to the second. For a pause of 60 seconds, the request is refused
            // after 59 and accepted after 60.
            player.Wait(cooldown - Duration.Seconds(1));
            Assert.Equal("Collect cooldown not passed", (await player.Refused(new Orderboard.CollectOrderRequest { orderId = 1 })).Message);
            player.Wait(Duration.Seconds(1));
            // Order 1 is read again in each pass, because completing it has replaced it with one
            // that asks for other things.
            await player.Give(player.Server<Orderboard>().orders[1]!.required);
            await player.Play(new Orderboard.CollectOrderRequest { orderId = 1 });
        }
    }

    [Fact]
    public async Task NewLevelBringsItsOrderAtOnce()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 3 });
        // The list starts with level 1 at index 0, so index 3 is level 4, the one that the player
        // reaches next.
        var next = GlobalConfigs.Instance.levels[3];
        await player.Give(ItemStack.Experience(next.needExp));
        var orders = player.Server<Orderboard>().orders;
        await player.Exchange(new Inventory.LevelUpRequest(), [ItemStack.Experience(next.needExp)], next.awards);
        // The orders from before the level-up keep their places, and the new one is added at the
        // end.
        Assert.Equal(orders, player.Server<Orderboard>().orders[..^1]);
        Assert.NotNull(player.Server<Orderboard>().orders[^1]);
    }

    /// <summary>The next order comes after a pause, or at once for diamonds.</summary>
    [Fact]
    public async Task RemovedOrderIsReplacedAfterAPauseOrForDiamonds()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 12 });
        await player.Give(ItemStack.Cash(50));
        var remove = new Orderboard.RemoveOrderRequest { orderId = 1 };
        int first = player.Server<Orderboard>().orders[1]!.i;
        await player.Exchange(remove, [], []);
        // The replacement is on the board at once, but it stays in cooldown. The checks below are
        // about this pause, not about an empty slot.
        Assert.NotEqual(first, player.Server<Orderboard>().orders[1]!.i);
        // With a cooldown of 600 seconds, the order must still be waiting after 599 and be free
        // after 600.
        player.Wait(Duration.Seconds((int)OrderBoardConfig.Instance.removeCooldownByLevel.GetAtLevel(12) - 1));
        Assert.True(IsAwaited());
        player.Wait(Duration.Seconds(1));
        Assert.False(IsAwaited());

        // Removing the order again starts a new pause, which the 50 diamonds from the start of the
        // test then end without any wait.
        await player.Play(remove);
        await player.Exchange(new Orderboard.SpeedupOrderRequest { orderId = 1, cash = 50 }, [ItemStack.Cash(50)], []);
        Assert.False(IsAwaited());

        // Whether an order is in cooldown changes with the clock, so this asks anew at each call.
        bool IsAwaited() => player.Ask(() => Orderboard.InstanceReadonly.orders[1]!.IsCooldown);
    }

    /// <summary>Players who have completed many orders on one day get harder ones for the rest of it.</summary>
    [Fact]
    public void HardOrdersEndWithTheDay()
    {
        using var player = new TestPlayer();
        GrownTown.Build(20);
        var board = player.Module<Orderboard>();
        // One less than the daily limit. With a limit of 10, the first 9 orders must all be
        // ordinary, and the next 10 cross the limit and must include a hard one.
        int usual = (int)OrderBoardConfig.Instance.hardcoreGenerator.maxDefaultOrdersPerDay.GetAtLevel(20) - 1;
        Assert.DoesNotContain(OrderBoardGeneratorType.Hardcore, Complete(usual));
        Assert.Contains(OrderBoardGeneratorType.Hardcore, Complete(10));
        player.AdvanceTime(Duration.Days(1));
        Assert.DoesNotContain(OrderBoardGeneratorType.Hardcore, Complete(10));

        // Passing a completed order makes each call stand for one completion. The results go into
        // an array so that all calls run; a lazy sequence could stop at the first hard order and
        // leave a different count for the next step.
        OrderBoardGeneratorType[] Complete(int count) => [.. Enumerable.Range(0, count).Select(_ => board.GenerateOrder(0, completedOrder: new())!.type)];
    }

    /// <summary>After a long absence, the next orders preferably ask for what the player already has.</summary>
    [Fact]
    public async Task LongAbsenceBringsWelcomeOrders()
    {
        // The account service is in place before the player is created and logs in with a device.
        TestServices.Use(new TestAccounts().Service);
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 20 });
        await LogIn();
        var welcome = OrderBoardConfig.Instance.welcomeBackGenerator;
        // Uses up the welcome orders that a new player gets, with twice their number to be sure.
        // Otherwise they could be mistaken for the result of an absence.
        for (int i = 0; i < 2 * welcome.numWelcomeOrders; i++)
            await Next();
        // The first absence is one hour too short and the second just long enough, for example 71
        // and 72 hours. The check at the start of the second pass judges the short absence; the
        // loop below judges the long one. Logging in after each wait keeps the two from adding up.
        foreach (int hours in (int[])[(int)welcome.absenceTime.GetAtLevel(20) - 1, (int)welcome.absenceTime.GetAtLevel(20)])
        {
            Assert.NotEqual(OrderBoardGeneratorType.Welcome, await Next());
            player.Wait(Duration.Hours(hours));
            await LogIn();
        }
        // The number of welcome orders is exact: this many in a row, and then another type.
        for (int i = 0; i < welcome.numWelcomeOrders; i++)
            Assert.Equal(OrderBoardGeneratorType.Welcome, await Next());
        Assert.NotEqual(OrderBoardGeneratorType.Welcome, await Next());

        Task LogIn() => player.LogIn(new Status.AuthRequest { auth = Status.AuthData.Device("phone") });

        // Not a mere query: each call removes the first order, and so uses up one welcome order if
        // any are due.
        async Task<OrderBoardGeneratorType> Next()
        {
            await player.Play(new Orderboard.RemoveOrderRequest { orderId = 0 });
            return player.Server<Orderboard>().orders[0]!.type;
        }
    }

    /// <summary>The ship sails when its last item is loaded. After it has been unloaded, it asks for the next items.</summary>
    [Fact]
    public async Task ShipBringsItsAwardsForTheLoadedItems()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 7 });
        var ship = player.Server<Cargoport>().ships![0]!;
        await player.Give([.. ship.RequiredItems]);
        for (int i = 0; i < ship.required.Length; i++)
        {
            var cargo = ship.required[i].item;
            // Experience is paid for each item loaded. Four items worth 3 each, with a multiplier
            // of 2, give 4 * 3 * 2 = 24.
            int experience = cargo.amount * cargo.item!.expCount * CargoportConfig.Instance.addItemExpMultiplier;
            await player.Exchange(new Cargoport.AddItemsRequest { itemIndex = i }, [cargo], [ItemStack.Experience(experience)]);
        }
        // These reports come from the last item loaded, without a separate request to send the
        // ship.
        Assert.Equal("CargoportOrderCompleted, Fill 1, Send 1", player.Reported);

        // Asks for every award slot of the ship in one request, by index.
        var unload = new Cargoport.GetItemsRequest { ships = [new() { items = [.. Enumerable.Range(0, ship.award.Length)] }] };
        var time = CargoportConfig.Instance.RoundTime.Single(row => row.level == 7);
        player.Wait(time.minTime - Duration.Seconds(1));
        await player.Refused(unload);
        // Brings the total wait to exactly maxTime. With bounds of 60 and 90 seconds, the first
        // wait ends at 59 and this one adds 31. The test leaves open when the ship arrives between
        // the bounds.
        player.Wait(time.maxTime - time.minTime + Duration.Seconds(1));
        await player.Exchange(unload, [], ship.award.Select(slot => slot.item));
        Assert.Equal($"Receive {ship.award.Length}", player.Reported);
        Assert.All(player.Server<Cargoport>().ships![0]!.required, slot => Assert.False(slot.done));
    }

    /// <summary>A pool contains several kinds of awards. Ships bring all of them, in random order, before the awards of the next pool.</summary>
    [Fact]
    public void ShipsBringEveryAwardOfAPoolOnce()
    {
        using var player = new TestPlayer();
        GrownTown.Build(7);
        var port = player.Module<Cargoport>();
        var brought = new List<ItemId>();
        for (int ship = 0; ship < 30; ship++)
        {
            port.TryUpdateShips();
            brought.AddRange(port.ships![0]!.award.Select(slot => slot.item.itemId));
            // Without ships, the next update has to make new ones. The progress through the pools
            // must survive this, or the awards would start over.
            port.ships = null;
        }
        // A pool with a repeat of 2 is expected twice in a row, as two separate rounds.
        foreach (var pool in CargoportConfig.Instance.awardPools.SelectMany(pool => Enumerable.Repeat(pool.awards, pool.repeat)))
        {
            // Lists an item once for each unit of its crate's amount: 3 crates of one kind and 1
            // of another give four entries.
            ItemId[] expected = [.. pool.SelectMany(crate => Enumerable.Repeat(crate.dropTable!.Drop().First().itemId, crate.amount))];
            // Both sides are sorted, since the order within a pool is random. Only the next few
            // awards are taken, so one that belongs to a later pool fails here.
            Assert.Equal(expected.Order(), brought.Take(expected.Length).Order());
            brought.RemoveRange(0, expected.Length);
        }
    }

    [Fact]
    public void ShipsAskOnlyForWhatThePlayerCanMake()
    {
        using var player = new TestPlayer();
        GrownTown.Build(20);
        var port = player.Module<Cargoport>();
        for (int ship = 0; ship < 30; ship++)
        {
            // Clearing the ships first forces a new set of demands in each round, also in the
            // first.
            port.ships = null;
            port.TryUpdateShips();
            // An item without a recipe counts as level 0 and is accepted. One with a recipe may
            // need at most level 20, the level of the town.
            Assert.All(port.ships![0]!.RequiredItems, cargo =>
                Assert.True(cargo.amount > 0 && (ItemsMap.Instance.GetRecipe(cargo.itemId)?.level ?? 0) <= 20, $"The ship asks for {cargo}."));
        }
    }

    [Fact]
    public void EveryMarketSlotGetsAValidOffer()
    {
        using var player = new TestPlayer(level: 25);
        var market = player.Module<Market>();
        foreach (var row in market.MarketOffers(new() { baseSlotCount = 8, iterationCount = 20 }))
        {
            Assert.DoesNotContain(null, row);
            Assert.All(row, offer => Assert.True(offer!.cost.All(stack => stack.amount > 0) && offer.reward.All(stack => stack.amount > 0)));
        }
    }

    [Fact]
    public void CustomerRepeatsAMessageOnlyAfterAllOthers()
    {
        using var player = new TestPlayer(level: 10);
        var board = player.Module<Orderboard>();
        // The array fixes the 100 customers, so that they are not generated again by each later
        // use. Grouping keeps the order in which each customer appeared.
        var orders = Enumerable.Range(0, 100).Select(_ => board.GenerateCharacter(0)!).GroupBy(customer => customer.Data!).ToArray();
        Assert.NotEmpty(orders);
        foreach (var person in orders)
        {
            // The orders that are already on the board have used some of the customer's messages, so the next message may have any index.
            int[] said = [.. person.Select(customer => customer.message)];
            // Messages must follow each other by index and wrap around. With 3 messages and a
            // first index of 2, the expected sequence is 2, 0, 1, 2.
            Assert.Equal(said.Select((_, index) => (said[0] + index) % person.Key.orderMessages.Count), said);
        }
    }
}
