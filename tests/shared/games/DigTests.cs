using Corvane.Modules;
using MongoDB.Bson;

namespace Corvane.Tests;

/// <summary>Checks the events with digging, from the first cell to the exchange of leftover items.</summary>
public class DigTests
{
    static readonly GoldDiggerEventData Dig = TestEvents.Dig;

    static GoldDiggerEventProgress Progress => (GoldDiggerEventProgress)Promotions.InstanceReadonly.progress[Dig]!;

    [Fact]
    public async Task EachCellGivesOneRewardAndTheLastKeyTheMainReward()
    {
        var player = await Begin(shovels: 2 * Dig.field.AllRewardsCount);
        int shovels = CountShovels(player);
        var cells = player.Ask(GetClosedCells);
        Assert.Equal(Dig.field.AllRewardsCount, cells.Count);

        int greatFinds = 0;
        foreach (var (x, y) in cells)
        {
            var dig = new Promotions.GoldDiggerOpenFieldCell { eventData = Dig, x = x, y = y };
            // The main reward costs three keys. The player has two of them and finds the third one here.
            await player.Exchange(dig, [Dig.eventCurrencyCost], found =>
                [.. found.rewards, .. found.isMainReward ? [Dig.mainReward.Currency.CurrencyStack.WithAmount(1 - Dig.mainReward.Cost)] : (ItemStack[])[]]);
            if (!dig.GetResult().isMainReward)
                continue;
            greatFinds++;
            Assert.InRange(player.Ask(() => Progress.openedCellsThisField), 15, 25);
            Assert.Equal(Dig.mainReward.rewards[0].reward, Assert.Single(dig.GetResult().rewards));
        }
        Assert.Equal((1, shovels - cells.Count), (greatFinds, CountShovels(player)));
        Assert.All(player.Ask(() => Progress.GetRewardsCount().ToList()), entry => Assert.Equal(entry.Total, entry.Received.amount));
        Assert.StartsWith("Cell with x=",
            (await player.Refused(new Promotions.GoldDiggerOpenFieldCell { eventData = Dig, x = cells[0].x, y = cells[0].y })).Message);

        await player.Play(new Promotions.GoldDiggerActivateNextField { eventData = Dig });
        Assert.Equal((1, 0, cells.Count), player.Ask(() => (Progress.fieldResetCount, Progress.openedCellsThisField, GetClosedCells().Count)));
        Assert.Equal("Can't activate next field", (await player.Refused(new Promotions.GoldDiggerActivateNextField { eventData = Dig })).Message);

        // Each field has another main reward.
        var great = new List<ItemStack>();
        foreach (var (x, y) in cells.TakeWhile(_ => great.Count == 0))
        {
            var dig = new Promotions.GoldDiggerOpenFieldCell { eventData = Dig, x = x, y = y };
            await player.Play(dig);
            great.AddRange(dig.GetResult().isMainReward ? dig.GetResult().rewards : []);
        }
        Assert.Equal([Dig.mainReward.rewards[1].reward], great);
    }

    /// <param name="isPlaced">Whether the decoration stands on the farm. Otherwise, it is in the inventory.</param>
    [Theory]
    [InlineData(false), InlineData(true)]
    public async Task DigOffersNoMainRewardThatThePlayerOwns(bool isPlaced)
    {
        var player = await GamePlayer.Create();
        var (owned, others) = (Dig.mainReward.rewards[0].reward, Dig.mainReward.rewards[1..]);
        await player.Give(owned);
        if (isPlaced)
            await player.Play(new PlayerMap.SpawnFromInventoryRequest { entityData = GameData.As<DecorData>(owned.itemId), x = 5, y = 6 });
        await PromotionTests.Start(player, Dig);
        Assert.Equal([.. others, Dig.mainReward.defaultReward], player.Ask(() => Progress.MainRewards.ToArray()));
    }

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
        var keys = player.Ask(() => Progress.MainRewardCost).WithAmount(2);
        await player.Give(keys);
        Assert.EndsWith("already finished", (await player.Refused(new Promotions.GoldDiggerFinalize { eventData = Dig })).Message);

        player.MoveTo(player.Ask(() => Progress.EndTime));
        await player.Refused(new Promotions.CompletePromo { data = Dig });
        int money = player.Inventory.money;
        await player.Exchange(
            new Promotions.GoldDiggerFinalize { eventData = Dig },
            [Dig.GetEventCurrencyCost(CountShovels(player)), keys],
            end => end.conversionInfo!.rewards.SelectMany(stacks => stacks));
        Assert.True(player.Inventory.money >= money + 40);
        await player.Play(new Promotions.CompletePromo { data = Dig });
        Assert.Equal(Dig.mainReward.rewards[0].reward.itemId, player.Ask(() => GoldDiggerEventResult.MainRewardsInfo.Keys.First()));
    }

    [Fact]
    public async Task FreeShovelsAreAvailableAtOnceAndAfterEachWait()
    {
        var player = await Begin(shovels: 0);
        int shovels = CountShovels(player);
        var gift = () => new Promotions.EventCollectAccumulatedCurrency { eventData = Dig };
        await player.Play(gift());
        Assert.Equal(shovels + Dig.eventCostShop!.accumulationCount, CountShovels(player));
        await player.Refused(gift());
        player.Wait(Dig.eventCostShop.accumulationDuration);
        await player.Play(gift());
        // After the event's end, players get no more shovels, since these could only be exchanged for coins.
        player.MoveTo(player.Ask(() => Progress.EndTime));
        await player.Refused(gift());
    }

    /// <summary>In the stored event, the next reward no longer exists, there are fewer rewards than cells, or the main reward is unknown.</summary>
    [Theory]
    [InlineData(nameof(GoldDiggerEventProgress.rewardsPool), new[] { 99 })]
    [InlineData(nameof(GoldDiggerEventProgress.rewardsPool), new int[0])]
    [InlineData(nameof(GoldDiggerEventProgress.mainRewardsIndexes), new[] { 99 })]
    public async Task DigWithOutdatedStoredRewardsCanStillBeFinished(string member, int[] stored)
    {
        var player = await Begin(shovels: Dig.field.AllRewardsCount);
        var now = player.Ask(() => Timestamp.Now);
        player = await GamePlayer.Create(StoredProfile.Edit(player.Stored,
            promotions => promotions["progress"][Dig.itemId.ToKeyString()][member] = new BsonArray(stored), nameof(Promotions)));
        player.MoveTo(now);
        foreach (var (x, y) in player.Ask(GetClosedCells))
            await player.Play(new Promotions.GoldDiggerOpenFieldCell { eventData = Dig, x = x, y = y });
        Assert.True(player.Ask(() => Progress.finishedField));
    }

    /// <summary>The stored digging field has fewer rows than the configuration, which has changed since then.</summary>
    [Fact]
    public void StoredFieldWithNewRowsCanBeDugCompletely()
    {
        var field = new GoldDiggerFieldProgress(new() { rowMasks = [1] });
        var grown = new FieldSettings { rowMasks = [1, 0, 2] };
        field.OpenCell(grown, 0, 0);
        Assert.True(field.HasClosedCells(grown));
        field.OpenCell(grown, 1, 2);
        Assert.Equal((GoldDiggerFieldProgress.CellState.Open, false), (field.GetCellState(grown, 1, 2), field.HasClosedCells(grown)));
    }

    /// <summary>The first mask shows which adjacent cells are open, the second one which diagonal neighbours are.</summary>
    [Fact]
    public void NeighbourMasksShowWhichCellsAreOpen()
    {
        var settings = new FieldSettings { rowMasks = [7, 7, 7, 0x8000] };
        var field = new GoldDiggerFieldProgress(settings);
        Assert.Equal((0, 0x55), field.GetNeighborsMask(settings, 1, 1));
        field.OpenCell(settings, 0, 2);
        Assert.Equal((0, 0x95), field.GetNeighborsMask(settings, 1, 1));
        for (int i = 0; i < 9; i++)
            if (field.CanOpenCell(settings, i % 3, i / 3))
                field.OpenCell(settings, i % 3, i / 3);
        Assert.Equal((15, 0xAA), field.GetNeighborsMask(settings, 1, 1));
        Assert.True(field.HasClosedCells(settings));
        field.OpenCell(settings, 15, 3);
        Assert.False(field.HasClosedCells(settings));
    }

    static async Task<GamePlayer> Begin(int shovels)
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 20 });
        await PromotionTests.Start(player, Dig);
        player.Reload();
        await player.Give(Dig.GetEventCurrencyCost(shovels));
        return player;
    }

    static int CountShovels(GamePlayer player) => player.Ask(() => Inventory.InstanceReadonly.Count(Dig.eventCurrencyCost));

    static List<(int x, int y)> GetClosedCells() =>
        [.. from y in Enumerable.Range(0, 16) from x in Enumerable.Range(0, 16) where Progress.CanOpenCell(x, y) select (x, y)];
}
