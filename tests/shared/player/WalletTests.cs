/*
 * Checks how currencies, items, energy, experience and chests enter and leave a player's
 * inventory. Each test creates its own player, gives it what it needs, sends requests and compares
 * the inventory with amounts from GlobalConfigs; Refused returns the error of a request that must
 * fail. TestRequests change the inventory directly where a test needs no shop or level-up. Many
 * expected amounts are relative to a value read earlier, so those reads must stay ahead of the
 * requests they measure.
 */
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Tests;

public class WalletTests
{
    static readonly ItemData Wheat = GlobalConfigs.Instance.items.wheat!;

    [Fact]
    public async Task NewPlayerGetsTheConfiguredResources()
    {
        var player = await GamePlayer.Create();

        Assert.Equal(1, player.Inventory.level);
        var resources = GlobalConfigs.Instance.newPlayerResources;
        Assert.All(resources, stack => Assert.Equal(stack.amount, player.Inventory.Count(stack)));
        // Stacks of type Item are the ones that take up space in the barn, so other types are left
        // out of the sum.
        Assert.Equal(resources.Where(stack => stack.stackType == StackType.Item).Sum(stack => stack.amount), player.Inventory.storage);
    }

    [Fact]
    public async Task GoodsAreBoughtForTheirPriceAndSoldFromTheBarn()
    {
        var player = await GamePlayer.Create();
        await player.Give(ItemStack.Cash(100));
        int cash = player.Inventory.cash, money = player.Inventory.money, wheat = player.Inventory.Count(Wheat.itemId);

        await player.Play(new Inventory.Buy { stacks = [ItemStack.Item(Wheat, 7)] });
        // The total is rounded up once, not the price of each item: at 0.3 cash apiece, seven
        // would cost 3 (2.1 rounded up) and not 7.
        Assert.Equal(cash - (int)MathF.Ceiling(Wheat.cashCost * 7), player.Inventory.cash);

        // Read after the purchase, so that the difference below comes from the sale alone. The
        // wheat and money counts date from before the purchase: 7 bought minus 5 sold leaves 2
        // more wheat, and the money check also shows that buying took none.
        int storage = player.Inventory.storage;
        await player.Play(new Inventory.SellItems { item = Wheat, amount = 5 });
        Assert.Equal(wheat + 2, player.Inventory.Count(Wheat.itemId));
        Assert.Equal(storage - 5, player.Inventory.storage);
        Assert.Equal(money + 5 * Wheat.moneyCount, player.Inventory.money);
    }

    /// <summary>A manipulated client can send anything. None of these requests may change the wallet.</summary>
    [Fact]
    public async Task ManipulatedWalletRequestsAreRefused()
    {
        var player = await GamePlayer.Create();
        await player.Give(ItemStack.Money(1000));
        (string message, RequestBase request)[] hostile =
        [
            ("Nothing to buy", new Inventory.Buy { stacks = [ItemStack.Money(-1000)] }),
            ("Nothing to buy", new Inventory.Buy { stacks = [ItemStack.Money(10), ItemStack.Item(Wheat, 0)] }),
            ("Not for sale", new Inventory.Buy { stacks = [ItemStack.Cash(10)] }),
            ("Not for sale", new Inventory.Buy { stacks = [ItemStack.Experience(10)] }),
            ("Not for sale", new Inventory.Buy { stacks = [ItemStack.Experience(1), ItemStack.Experience(int.MaxValue)] }),
            ("Not enough Currency", new Inventory.Buy { stacks = [ItemStack.Item(Wheat, int.MaxValue)] }),
            ("ItemData id:", new Inventory.Buy { stacks = [new(StackType.Item, 1, (ItemId)77)] }),
            ("Nothing to buy", new Inventory.BuyExpeditionEnergy { useDynamic = true, energyBuyCount = -100 }),
            ("Not enough Currency", new Inventory.BuyExpeditionEnergy { useDynamic = true, energyBuyCount = int.MaxValue }),
            ("Nothing to sell", new Inventory.SellItems { item = Wheat, amount = -5 }),
            ("Nothing to sell", new Inventory.SellItems { amount = 5 }),
            ("Not enough Item", new Inventory.SellItems { item = Wheat, amount = 100_000 }),
            ("Level already achieved", new Inventory.LevelUpRequest()),
            ("No such chest", new Inventory.OpenChestRequest { chestData = new() { chest = GameData.All<DropTable>().First() } }),
            ("No such chest", new Inventory.OpenChestRequest()),
            ("No store rewards", new Inventory.GetStoreAwards()),
            ("Negative cost", new TestRequests.Take { stacks = [ItemStack.Money(-5)] }),
            ("Negative award", new TestRequests.Give { stacks = [ItemStack.Item(Wheat, -5)] }),
        ];

        // The requests go to the same player one after another, so one that got through could
        // change the outcome of those after it. StartsWith is needed because some expected texts,
        // such as "ItemData id:", are only the beginning of the message.
        foreach (var (message, request) in hostile)
            Assert.StartsWith(message, (await player.Refused(request)).Message);
    }

    [Fact]
    public async Task WalletAmountsStopAtTheHighestNumber()
    {
        var player = await GamePlayer.Create();
        await player.Give(ItemStack.Money(int.MaxValue), ItemStack.Item(Wheat, int.MaxValue));

        // Both amounts are already at int.MaxValue, where a plain unchecked addition of 5 would
        // wrap around to a negative number.
        await player.Give(ItemStack.Money(5), ItemStack.Item(Wheat, 5));

        Assert.Equal(int.MaxValue, player.Inventory.money);
        Assert.Equal(int.MaxValue, player.Inventory.storage);
        Assert.Equal(int.MaxValue, player.Inventory.Count(Wheat.itemId));
    }

    [Fact]
    public async Task BarnAcceptsExactlyWhatFitsAndGrowsToItsLastLevel()
    {
        var player = await GamePlayer.Create();
        int free = player.Inventory.storageLimit - player.Inventory.storage;

        // Either stack would fit alone, but not both: with 50 free places, 50 + 1 is one too many.
        // The limit must therefore be checked against the sum of the stacks.
        var tooMuch = await player.Refused(new TestRequests.Give { stacks = [ItemStack.Item(Wheat, free), ItemStack.Item(Wheat, 1)], checkStorage = true });
        Assert.Equal("Out of space in the storage", tooMuch.Message);
        // This fits only if the refused request has stored nothing, not even its first stack.
        await player.Play(new TestRequests.Give { stacks = [ItemStack.Item(Wheat, free)], checkStorage = true });
        Assert.Equal(player.Inventory.storageLimit, player.Inventory.storage);

        var levels = GlobalConfigs.Instance.storage;
        // The first entry describes the barn a new player already has, so the upgrades start at
        // the second.
        foreach (var level in levels[1..])
        {
            await player.Give(level.cost);
            // The upgrade takes exactly the cost given just before and returns nothing. The barn
            // was filled above, so the first upgrade also has to work without free space.
            await player.Exchange(new Inventory.UpgradeStorage(), level.cost, []);
            Assert.Equal(level.storageLimit, player.Inventory.storageLimit);
        }
        Assert.Equal("Max storage level", (await player.Refused(new Inventory.UpgradeStorage())).Message);
    }

    [Fact]
    public async Task ItemWithALimitIsGivenAndReportedOnlyUpToIt()
    {
        var player = await GamePlayer.Create();
        var ruby = GlobalConfigs.Instance.items.ruby!;
        // Leaves room for two more. This relies on a new player owning no rubies, or the expected
        // numbers below would be off.
        await player.Give(ItemStack.SpecialItem(ruby, ruby.limit - 2));

        var given = await player.PlayForRewards(new TestRequests.Give { stacks = [ItemStack.SpecialItem(ruby, 5)] });

        // The reported reward is what was really added: with a limit of 10, the player has 8, is
        // given 5 and gets 2.
        Assert.Equal([ItemStack.SpecialItem(ruby, 2)], given);
        Assert.Equal(ruby.limit, player.Inventory.Count(ruby.itemId));
    }

    [Fact]
    public async Task EveryLevelGainedAtOnceGivesItsAwards()
    {
        var player = await GamePlayer.Create();
        var levels = GlobalConfigs.Instance.levels;
        var (second, third) = (levels[1], levels[2]);
        // A level's needExp counts from the level before it, not from zero. The sum therefore
        // lifts the player from level 1 to 3 and leaves no experience over.
        await player.Give(ItemStack.Experience(second.needExp + third.needExp));

        var awards = await player.PlayForRewards(new Inventory.LevelUpRequest());

        Assert.Equal(3, player.Inventory.level);
        Assert.Equal(0, player.Inventory.experience);
        // One request covers both levels, and their awards arrive as a single grouped list.
        Assert.Equal(second.awards.Concat(third.awards).Group(), awards);
    }

    /// <summary>A player who gains several levels at once also gets the gifts for the levels in between.</summary>
    [Fact]
    public async Task StoreGivesItsGiftsForEveryLevelGained()
    {
        var config = GlobalConfigs.Instance;
        config.storeRewards =
        [
            new() { level = 2, store = StoreType.AppStore, version = "1", awards = [ItemStack.Cash(3)] },
            new() { level = 3, store = StoreType.AppStore, version = "1.0", awards = [ItemStack.Cash(4)] },
            new() { level = 3, store = StoreType.AppStore, version = "2", awards = [ItemStack.Cash(50)] },
            new() { level = 3, store = StoreType.Huawei, version = "1", awards = [ItemStack.Cash(600)] },
            new() { level = 3, store = StoreType.AppStore, version = "1", awards = [ItemStack.Cash(7000)] },
        ];
        TestServices.Use(new TestAccounts().Service);
        var player = await GamePlayer.Create();
        await player.LogIn(new Status.AuthRequest { auth = Status.AuthData.Device("phone"), store = StoreType.AppStore });
        await player.Give(ItemStack.Experience(config.levels[1].needExp + config.levels[2].needExp));
        await player.Play(new Inventory.LevelUpRequest());

        // The last gift has since been removed from the configuration.
        config.storeRewards = config.storeRewards[..^1];
        // The 7 is 3 for level 2 plus 4 for level 3, so the versions "1" and "1.0" both count. The
        // amounts differ in magnitude so that a wrong gift shows in the sum: the one for version
        // "2" would make it 57, the one for the other store 607.
        Assert.Equal([ItemStack.Cash(7)], await player.PlayForRewards(new Inventory.GetStoreAwards()));
        Assert.Equal("No store rewards", (await player.Refused(new Inventory.GetStoreAwards())).Message);
    }

    [Fact]
    public async Task SpeedupCostsTheShownPriceIfThatIsStillEnough()
    {
        var player = await GamePlayer.Create();
        await player.Give(ItemStack.Cash(1000));
        var costs = GlobalConfigs.Instance.speedupCosts;
        // The remaining time equals that of a price entry exactly, so the expected price can be
        // read from the configuration.
        var end = player.Ask(() => Timestamp.Now) + costs[1].timeLeft;
        int price = player.Ask(() => SharedUtils.GetSpeedupCashCost(end));
        int cash = player.Inventory.cash;
        Assert.Equal(costs[1].cash, price);

        Assert.Equal("The price is too low", (await player.Refused(new TestRequests.Speedup { end = end, cash = price - 1 })).Message);
        // An offer above the current price is accepted and charged in full, which is why one more
        // than the price is missing below.
        await player.Play(new TestRequests.Speedup { end = end, cash = price + 1 });
        Assert.Equal(cash - price - 1, player.Inventory.cash);

        // A remaining time far beyond the table costs as much as its last entry.
        Assert.Equal(costs[^1].cash, player.Ask(() => SharedUtils.GetSpeedupCashCost(end + Duration.Days(900))));
        player.MoveTo(end);
        // Once the end has been reached nothing is charged, whatever the request offers, so the
        // balance stays as it was.
        await player.Play(new TestRequests.Speedup { end = end, cash = 100 });
        Assert.Equal(cash - price - 1, player.Inventory.cash);
    }

    /// <summary>Screens read the wallet very often, so reading it must not allocate memory.</summary>
    [Fact]
    public async Task ReadingTheWalletAllocatesNoMemory()
    {
        var player = await GamePlayer.Create();
        // Created outside the measured code, so that only the reads count.
        var wheat = ItemStack.Item(Wheat, 1);

        // The inner lambda is created before Measure is called, so its own allocation comes before
        // the measured calls.
        Assert.Equal(0, player.Ask(() => Allocations.Measure(() => CountAndDraw(100))));

        void CountAndDraw(int times)
        {
            for (int i = 0; i < times; i++)
            {
                var inventory = Inventory.InstanceReadonly;
                _ = inventory.money + inventory.expeditionEnergy + inventory.Count(wheat) + inventory.storageLimit;
                RNG.InstanceReadonly.Range(0, 10);
            }
        }
    }

    [Fact]
    public async Task EnergyRegeneratesUpToItsLimit()
    {
        var player = await GamePlayer.Create();
        var exchange = GlobalConfigs.Instance.expeditionEnergyData.exchange;
        int start = player.Inventory.expeditionEnergy;

        player.Wait(exchange.accumulationDuration * 3 + Duration.Seconds(5));
        await player.Play(new TestRequests.Take { stacks = [ItemStack.ExpeditionEnergy(1)] });
        // Three full periods add 3 and the request takes 1. The start must be at least three below
        // the limit for this to hold.
        Assert.Equal(start + 2, player.Inventory.expeditionEnergy);

        // The five seconds that were left over from the first wait still count towards the next unit of energy.
        player.Wait(exchange.accumulationDuration - Duration.Seconds(5));
        await player.Play(new TestRequests.Take { stacks = [ItemStack.ExpeditionEnergy(1)] });
        // The leftover five seconds complete a period, so one unit is gained and one is taken. If
        // the earlier request had restarted the period, the result would be start + 1.
        Assert.Equal(start + 2, player.Inventory.expeditionEnergy);

        player.Wait(Duration.Days(365));
        await player.Play(new TestRequests.Take { stacks = [ItemStack.ExpeditionEnergy(1)] });
        // A year fills the energy up to the limit and no further, then one unit is taken.
        Assert.Equal(exchange.limit - 1, player.Inventory.expeditionEnergy);

        // The time during which the energy was at its limit doesn't count towards the next unit.
        player.Wait(exchange.accumulationDuration - Duration.Seconds(1));
        await player.Play(new TestRequests.Take { stacks = [ItemStack.ExpeditionEnergy(1)] });
        // The period began when the previous request took the energy below its limit. One second
        // is still missing, so nothing is gained and a second unit is gone.
        Assert.Equal(exchange.limit - 2, player.Inventory.expeditionEnergy);
    }

    /// <summary>The player can buy a pack of fixed size or any other amount.</summary>
    [Fact]
    public async Task ExpeditionEnergyCostsDiamonds()
    {
        var player = await GamePlayer.Create();
        var data = GlobalConfigs.Instance.expeditionEnergyData;
        await player.Give(ItemStack.Cash(100));
        // A multiple of energyPerCash, so the price is exactly 3 and no rounding is involved.
        int energy = 3 * data.energyPerCash;
        await player.Exchange(
            new Inventory.BuyExpeditionEnergy { useDynamic = true, energyBuyCount = energy }, [ItemStack.Cash(3)], [ItemStack.ExpeditionEnergy(energy)]);
        // Without useDynamic, the request buys the fixed pack, whose price and size come from the
        // configuration.
        await player.Exchange(
            new Inventory.BuyExpeditionEnergy(), [ItemStack.Cash(data.tooltipPackCashCost)], [ItemStack.ExpeditionEnergy(data.tooltipPackEnergy)]);
    }

    [Fact]
    public async Task StackedChestsAreOpenedOneByOne()
    {
        var player = await GamePlayer.Create();
        var (chest, other) = (ContentFiles.Get<DropTable>("feedPouch"), ContentFiles.Get<DropTable>("plankCrate"));
        // The other chest comes first, so a request that opened the first pending chest instead of
        // the named one would be noticed.
        await player.Give(ItemStack.Chest(other, 1), ItemStack.Chest(chest, 2));
        var open = () => new Inventory.OpenChestRequest { chestData = new() { chest = chest } };

        // The two rounds use up the stack of two, taking one chest each time. The other chest must
        // remain, and a third request finds nothing to open.
        for (int i = 0; i < 2; i++)
            Assert.NotEmpty((await player.Exchange(open(), [ItemStack.Chest(chest, 1)], response => response.rewards!)).rewards!);

        Assert.Equal(other, Assert.Single(player.Inventory.pendingChests).chest);
        Assert.Equal("No such chest", (await player.Refused(open())).Message);
    }
}
