/*
 * Takes the port's ships through their cycle: load each required slot, let the ship travel or
 * speed it up, unload its awards, and find a new list of required items. Most tests send requests
 * through a GamePlayer and read the ships again from the server after each stage. The two tests of
 * what ships bring and ask for use a TestPlayer instead and call the port module directly,
 * clearing its ships to generate many in a row. Slots and ships are addressed by index, with ship
 * 0 as the default.
 */
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the ships of the port: what they ask for and bring, and what more of them cost.</summary>
public class CargoportTests
{
    /// <summary>The level at which players get the port.</summary>
    const int FirstLevel = 7;

    /// <summary>The tutorial about the port promises planks.</summary>
    [Fact]
    public async Task FirstShipBringsOnlyPlanks()
    {
        var player = await CreateNewOwner();
        Assert.All(GetShip(player).award, slot => Assert.Equal("plank", slot.item.item!.name));
    }

    /// <summary>The ship sails when its last item is loaded. After it has been unloaded, it asks for the next items.</summary>
    [Fact]
    public async Task ShipBringsItsAwardsForTheLoadedItems()
    {
        var player = await CreateNewOwner();
        var ship = GetShip(player);
        // Gives the items of all slots at once, so that each request in the loop can only fail
        // because of the loading itself.
        await player.Give([.. ship.RequiredItems]);
        for (int i = 0; i < ship.required.Length; i++)
        {
            var cargo = ship.required[i].item;
            // Experience grows with the amount: 4 items with an expCount of 3 and a multiplier of
            // 2 would give 4 * 3 * 2 = 24.
            int experience = cargo.amount * cargo.item!.expCount * CargoportConfig.Instance.addItemExpMultiplier;
            await player.Exchange(new Cargoport.AddItemsRequest { itemIndex = i }, [cargo], [ItemStack.Experience(experience)]);
        }
        Assert.Equal("CargoportOrderCompleted, Fill 1, Send 1", player.Reported);

        // Single fails if the table has no row, or more than one, for the level of a new port.
        var journey = CargoportConfig.Instance.RoundTime.Single(row => row.level == FirstLevel);
        // One second before the shortest journey ends, nothing may be unloaded yet.
        player.Wait(journey.minTime - Duration.Seconds(1));
        await player.Refused(Unload(ship));
        // Both waits add up to exactly maxTime: (minTime - 1 s) + (maxTime - minTime + 1 s). By
        // then the ship must be back, whatever duration within the range it got.
        player.Wait(journey.maxTime - journey.minTime + Duration.Seconds(1));
        await player.Exchange(Unload(ship), [], ship.award.Select(slot => slot.item));
        Assert.Equal($"Receive {ship.award.Length}", player.Reported);
        Assert.All(GetShip(player).required, slot => Assert.False(slot.done));
    }

    /// <summary>
    /// Tickets replace the items, but the player still gets the experience for the cargo that each
    /// slot asks for.
    /// </summary>
    [Fact]
    public async Task ShipCanBeLoadedWithTicketsAndBroughtBackForDiamonds()
    {
        var player = await GrownPlayer.Create();
        var ship = GetShip(player);
        var ticket = GetTicket(player);
        await player.Give(ticket.WithAmount(20));
        for (int i = 0; i < ship.required.Length; i++)
        {
            int experience = Cargoport.GetExperience(ship.required[i].item);
            // One ticket fills a whole slot, however many items it asks for. The 20 tickets given
            // above must therefore cover the number of slots.
            await player.Exchange(new Cargoport.AddItemsRequest { itemIndex = i, useTicket = true }, [ticket], [ItemStack.Experience(experience)]);
        }

        await player.Refused(Unload(ship), "The cargo 0 hasn't arrived yet");
        await player.Refused(new Cargoport.SpeedupShipRequest { cash = 1 }, "Not enough cash to speed up");
        // The price is the full amount of cash that the request names.
        await player.Exchange(new Cargoport.SpeedupShipRequest { cash = 1000 }, [ItemStack.Cash(1000)], []);
        await player.RunOnServer(Unload(ship));
        Assert.All(GetShip(player).required, item => Assert.False(item.done));
    }

    [Fact]
    public async Task VideoBringsAShipBackAtOnce()
    {
        var player = await GrownPlayer.Create();
        await player.RunOnServer(new Cargoport.BuyNextShipRequest());
        var ship = GetShip(player, 1);
        await player.Give([.. ship.RequiredItems]);
        for (int i = 0; i < ship.required.Length; i++)
            await player.Play(new Cargoport.AddItemsRequest { shipId = 1, itemIndex = i });

        var video = CargoportConfig.Instance.speedupAdvertisementData;
        // The video costs and gives nothing in the inventory, so its effect shows only in the
        // state of ship 1 below.
        await player.Exchange(new Advertisement.ShowAndTakeReward { data = video, adsViewed = true, rewardParams = new(1) }, [], []);
        Assert.True(player.Ask(() => Cargoport.GetShip(1)!.IsFinish));
    }

    /// <summary>
    /// Buys one ship for each entry of the price table, which leaves nothing to buy for the last
    /// request.
    /// </summary>
    [Fact]
    public async Task BoughtShipsAreAvailableAtOnce()
    {
        var player = await GrownPlayer.Create();
        foreach (var price in CargoportConfig.Instance.shipCost)
        {
            await player.Exchange(new Cargoport.BuyNextShipRequest(), price.cost, []);
            var port = player.Server<Cargoport>();
            // OfType skips null entries, so the counts match only if each ship that the player
            // owns has really been created.
            Assert.Equal(port.CurrentShipCount, port.ships!.OfType<CargoportShip>().Count());
        }
        await player.Refused(new Cargoport.BuyNextShipRequest(), "All ships bought");
    }

    /// <summary>The first ship is partly loaded while the second one makes a whole journey.</summary>
    [Fact]
    public async Task SecondShipLeavesTheFirstOneAlone()
    {
        var player = await GrownPlayer.Create();
        await player.Give(GetTicket(player).WithAmount(20));
        // Without indexes, the request loads slot 0 of ship 0.
        await player.Play(new Cargoport.AddItemsRequest { useTicket = true });
        await player.RunOnServer(new Cargoport.BuyNextShipRequest());

        var second = GetShip(player, 1);
        for (int i = 0; i < second.required.Length; i++)
            await player.Play(new Cargoport.AddItemsRequest { shipId = 1, itemIndex = i, useTicket = true });
        await player.Play(new Cargoport.SpeedupShipRequest { shipId = 1, cash = 1000 });
        await player.RunOnServer(Unload(second, shipId: 1));

        // Only the second ship was unloaded, so its slot is open again while the first ship keeps
        // its cargo.
        Assert.True(GetShip(player).required[0].done);
        Assert.False(GetShip(player, 1).required[0].done);
    }

    /// <summary>A pool contains several kinds of awards. Ships bring all of them, in random order, before the awards of the next pool.</summary>
    [Fact]
    public void ShipsBringEveryAwardOfAPoolOnce()
    {
        using var player = new TestPlayer();
        GrownTown.Build(FirstLevel);
        var port = player.Module<Cargoport>();
        var brought = new List<ItemId>();
        for (int ship = 0; ship < 30; ship++)
        {
            port.TryUpdateShips();
            brought.AddRange(port.ships![0]!.award.Select(slot => slot.item.itemId));
            // Discards the ship without a journey, so that the next call of TryUpdateShips has to
            // create another one.
            port.ships = null;
        }

        // A pool with a repeat of 2 appears twice in a row here, and must be used up twice before
        // the next pool starts.
        foreach (var pool in CargoportConfig.Instance.awardPools.SelectMany(pool => Enumerable.Repeat(pool.awards, pool.repeat)))
        {
            // A crate with an amount of 3 adds the same item three times. Only the first drop of
            // its table counts.
            ItemId[] expected = [.. pool.SelectMany(crate => Enumerable.Repeat(crate.dropTable!.Drop().First().itemId, crate.amount))];
            // Both sides are sorted because the order within a pool is random. The 30 ships must
            // bring at least as many awards as all pools contain, or Take returns too few.
            Assert.Equal(expected.Order(), brought.Take(expected.Length).Order());
            // Moves the awards of the next pool to the front of the list.
            brought.RemoveRange(0, expected.Length);
        }
    }

    [Fact]
    public void ShipsAskOnlyForWhatThePlayerCanMake()
    {
        const int level = 20;
        using var player = new TestPlayer();
        GrownTown.Build(level);
        var port = player.Module<Cargoport>();
        for (int ship = 0; ship < 30; ship++)
        {
            // Clears the ships before the update, so that a ship left from building the town isn't
            // checked instead of a new one.
            port.ships = null;
            port.TryUpdateShips();
            Assert.All(port.ships![0]!.RequiredItems, cargo =>
            {
                // An item without a recipe counts as level 0 and passes.
                int levelOfRecipe = ItemsMap.Instance.GetRecipe(cargo.itemId)?.level ?? 0;
                Assert.True(cargo.amount > 0 && levelOfRecipe <= level, $"The ship asks for {cargo}.");
            });
        }
    }

    /// <summary>Creates a player who has just got the port.</summary>
    static async Task<GamePlayer> CreateNewOwner()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = FirstLevel });
        return player;
    }

    /// <summary>
    /// Reads the ship from the server's module. Call it again after a request to see the new state.
    /// </summary>
    static CargoportShip GetShip(GamePlayer player, int index = 0) => player.Server<Cargoport>().ships![index]!;

    /// <summary>Returns the ticket that replaces an item for a ship.</summary>
    static ItemStack GetTicket(GamePlayer player) => ItemStack.Ticket(player.Ask(() => CargoportConfig.Instance.Ticket), 1);

    /// <summary>Returns the request that takes everything that a ship has brought.</summary>
    static Cargoport.GetItemsRequest Unload(CargoportShip ship, int shipId = 0) =>
        new() { ships = [new() { shipId = shipId, items = [.. Enumerable.Range(0, ship.award.Length)] }] };
}
