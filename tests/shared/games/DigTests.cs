/*
 * Plays the digging event through requests of a simulated player and compares the inventory and
 * the stored progress with the configuration in Dig. Most tests call Begin, which starts the event
 * and hands out shovels, then take the closed cells from GetClosedCells and send one Open request
 * for each cell. GetGain says what such a request must bring, and FindMainReward digs only as far
 * as the main reward. The event's state belongs to the player, so Progress and GetClosedCells are
 * evaluated inside player.Ask.
 */
using Corvane.Modules;
using MongoDB.Bson;

namespace Corvane.Tests;

/// <summary>Checks events in which the player digs in a field, from the first cell to the exchange of leftover shovels and keys.</summary>
public class DigTests
{
    static readonly GoldDiggerEventData Dig = TestEvents.Dig;

    /// <summary>
    /// Reads the current player's promotions anew on each access, so use it only within a function
    /// passed to Ask. The cast fails if the progress is of another type.
    /// </summary>
    static GoldDiggerEventProgress Progress => (GoldDiggerEventProgress)Promotions.InstanceReadonly.progress[Dig]!;

    /// <summary>
    /// Digs up a whole field. There are as many closed cells as rewards, so one shovel payment per
    /// reward is enough.
    /// </summary>
    [Fact]
    public async Task EachCellGivesOneRewardAndTheLastKeyTheMainReward()
    {
        var player = await Begin(shovels: Dig.field.AllRewardsCount);
        int shovels = CountShovels(player);
        var cells = player.Ask(GetClosedCells);
        Assert.Equal(Dig.field.AllRewardsCount, cells.Count);

        var mainRewards = new List<ItemStack>();
        foreach (var cell in cells)
        {
            // Checks both sides of the deal for each cell: the price of one dig, and the gain that
            // GetGain derives from the response.
            var found = await player.Exchange(Open(cell), [Dig.eventCurrencyCost], GetGain);
            if (!found.isMainReward)
                continue;
            mainRewards.AddRange(found.rewards);
            // The main reward must come neither too early nor too late: between the 15th and the
            // 25th opened cell.
            Assert.InRange(player.Ask(() => Progress.openedCellsThisField), 15, 25);
        }
        Assert.Equal([Dig.mainReward.rewards[0].reward], mainRewards);
        Assert.Equal(shovels - cells.Count, CountShovels(player));
        // With no closed cell left, the received amount of each kind of reward must have reached
        // its total.
        Assert.All(player.Ask(() => Progress.GetRewardsCount().ToList()), entry => Assert.Equal(entry.Total, entry.Received.amount));
        Assert.StartsWith("Cell with x=", (await player.Refused(Open(cells[0]))).Message);
    }

    /// <summary>
    /// The shovels suffice for two complete fields, although FindMainReward stops digging as soon
    /// as it has the main reward.
    /// </summary>
    [Fact]
    public async Task EachFieldHasAnotherMainReward()
    {
        var player = await Begin(shovels: 2 * Dig.field.AllRewardsCount);
        int cellCount = player.Ask(GetClosedCells).Count;
        Assert.Equal(Dig.mainReward.rewards[0].reward, await FindMainReward(player));

        var goOn = new Promotions.GoldDiggerActivateNextField { eventData = Dig };
        await player.Play(goOn);
        Assert.Equal(1, player.Ask(() => Progress.fieldResetCount));
        Assert.Equal(0, player.Ask(() => Progress.openedCellsThisField));
        Assert.Equal(cellCount, player.Ask(GetClosedCells).Count);
        // The same request fails now, because no cell of the new field has been opened yet.
        await player.Refused(goOn, "Can't activate next field");

        Assert.Equal(Dig.mainReward.rewards[1].reward, await FindMainReward(player));
    }

    /// <param name="isPlaced">Whether the decoration stands on the farm. Otherwise, it is in the inventory.</param>
    [Theory]
    [InlineData(false), InlineData(true)]
    public async Task DigOffersNoMainRewardThatThePlayerOwns(bool isPlaced)
    {
        var player = await GamePlayer.Create();
        var owned = Dig.mainReward.rewards[0].reward;
        await player.Give(owned);
        if (isPlaced)
            await player.Play(new PlayerMap.SpawnFromInventoryRequest { entityData = GameData.As<DecorData>(owned.itemId), x = 5, y = 6 });
        await player.StartPromotion(Dig);
        // The owned reward drops out, the others move up and the default reward fills the end. For
        // example, A, B, C with A owned becomes B, C, default.
        Assert.Equal([.. Dig.mainReward.rewards[1..], Dig.mainReward.defaultReward], player.Ask(() => Progress.MainRewards.ToArray()));
    }

    /// <summary>
    /// Starting takes the old shovels and the key as its price, and gives only the configured
    /// starting amount.
    /// </summary>
    [Fact]
    public async Task NewDigStartsWithoutTheLeftoversOfTheLastOne()
    {
        var player = await GamePlayer.Create();
        ItemStack[] leftovers = [Dig.GetEventCurrencyCost(9), Dig.mainReward.Currency.CurrencyStack];
        await player.Give(leftovers);
        await player.Exchange(new Promotions.StartPromo { data = Dig }, leftovers, [Dig.GetCurrencyAmountOnStart()]);
    }

    [Fact]
    public async Task LeftoverShovelsAndKeysAreExchangedForCoinsOnce()
    {
        var player = await Begin(shovels: 3);
        var keys = Dig.mainReward.Currency.CurrencyStack.WithAmount(2);
        await player.Give(keys);
        var exchange = new Promotions.GoldDiggerFinalize { eventData = Dig };
        Assert.EndsWith("already finished", (await player.Refused(exchange)).Message);

        player.MoveTo(player.Ask(() => Progress.EndTime));
        // The event can't be completed while shovels and keys are still waiting for their
        // exchange.
        await player.Refused(new Promotions.CompletePromo { data = Dig });
        int money = player.Inventory.money;
        // Counts the shovels instead of using 3, because the player also got some at the start of
        // the event.
        var shovels = Dig.GetEventCurrencyCost(CountShovels(player));
        await player.Exchange(exchange, [shovels, keys], response => response.conversionInfo!.rewards.SelectMany(stacks => stacks));
        const int coinsPerKey = 20;
        // This is only a lower bound: two keys bring at least 2 * 20 = 40 coins, and the shovels
        // may add more.
        Assert.True(player.Inventory.money >= money + keys.amount * coinsPerKey);

        await player.Play(new Promotions.CompletePromo { data = Dig });
        // The result stores which main rewards were offered, so that the next dig can offer others.
        Assert.Equal(Dig.mainReward.rewards[0].reward.itemId, player.Ask(() => GoldDiggerEventResult.MainRewardsInfo.Keys.First()));
    }

    [Fact]
    public async Task FreeShovelsAreAvailableAtOnceAndAfterEachWait()
    {
        var player = await Begin(shovels: 0);
        // Even with no extra shovels the player has the starting amount, so the test compares with
        // this count.
        int shovels = CountShovels(player);
        var collect = new Promotions.EventCollectAccumulatedCurrency { eventData = Dig };
        await player.Play(collect);
        Assert.Equal(shovels + Dig.eventCostShop!.accumulationCount, CountShovels(player));
        await player.Refused(collect);
        player.Wait(Dig.eventCostShop.accumulationDuration);
        await player.Play(collect);
        // After the event's end, players get no more shovels, since these could only be exchanged for coins.
        player.MoveTo(player.Ask(() => Progress.EndTime));
        await player.Refused(collect);
    }

    /// <summary>In the stored event, the next reward no longer exists, there are fewer rewards than cells, or the main reward is unknown.</summary>
    /// <param name="member">The stored list of rewards.</param>
    /// <param name="stored">The indices that it contains instead of the right ones.</param>
    [Theory]
    [InlineData(nameof(GoldDiggerEventProgress.rewardsPool), new[] { 99 })]
    [InlineData(nameof(GoldDiggerEventProgress.rewardsPool), new int[0])]
    [InlineData(nameof(GoldDiggerEventProgress.mainRewardsIndexes), new[] { 99 })]
    public async Task DigWithOutdatedStoredRewardsCanStillBeFinished(string member, int[] stored)
    {
        var player = await Begin(shovels: Dig.field.AllRewardsCount);
        // The time is read before the player is replaced, so that the one created from the edited
        // profile continues at the same moment of the event.
        var now = player.Ask(() => Timestamp.Now);
        player = await GamePlayer.Create(StoredProfile.Edit(player.Stored,
            promotions => promotions["progress"][Dig.itemId.ToKeyString()][member] = new BsonArray(stored), nameof(Promotions)));
        player.MoveTo(now);
        foreach (var cell in player.Ask(GetClosedCells))
            await player.Play(Open(cell));
        Assert.True(player.Ask(() => Progress.finishedField));
    }

    static async Task<GamePlayer> Begin(int shovels)
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 20 });
        await player.StartPromotion(Dig);
        player.Reload();
        // The shovels must come after the start of the event, which would take them away as
        // leftovers. The player ends up with these and the starting amount.
        await player.Give(Dig.GetEventCurrencyCost(shovels));
        return player;
    }

    static Promotions.GoldDiggerOpenFieldCell Open((int x, int y) cell) => new() { eventData = Dig, x = cell.x, y = cell.y };

    /// <summary>Returns what the player gets by opening a cell. The last missing key is exchanged for the main reward at once.</summary>
    static IEnumerable<ItemStack> GetGain(Promotions.GoldDiggerOpenFieldCellResponse found)
    {
        // If the main reward costs 5 keys, the player holds 4 when opening the last cell. These 4
        // disappear, and the fifth never reaches the inventory. For other cells the change in keys
        // is 0.
        int usedKeys = found.isMainReward ? Dig.mainReward.Cost - 1 : 0;
        return found.rewards.Append(Dig.mainReward.Currency.CurrencyStack.WithAmount(-usedKeys));
    }

    /// <summary>Opens cells until the player has the main reward of the field, and returns it.</summary>
    static async Task<ItemStack> FindMainReward(GamePlayer player)
    {
        foreach (var cell in player.Ask(GetClosedCells))
        {
            // The request is kept in a variable because its result is read from it after it has
            // been played.
            var open = Open(cell);
            await player.Play(open);
            if (open.GetResult().isMainReward)
                return Assert.Single(open.GetResult().rewards);
        }
        throw new InvalidOperationException("The field has no main reward.");
    }

    static int CountShovels(GamePlayer player) => player.Ask(() => Inventory.InstanceReadonly.Count(Dig.eventCurrencyCost));

    /// <summary>
    /// Tries the columns and rows 0 to 15, row by row, and keeps what CanOpenCell accepts. The
    /// result is a finished list, so cells opened later don't change it while a test loops over it.
    /// </summary>
    static List<(int x, int y)> GetClosedCells() =>
        [.. from y in Enumerable.Range(0, 16) from x in Enumerable.Range(0, 16) where Progress.CanOpenCell(x, y) select (x, y)];
}
