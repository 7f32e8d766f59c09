using Corvane.Modules;
using MongoDB.Bson;

namespace Corvane.Tests;

public class FarmAndCityTests
{
    /// <summary>The price doesn't depend on the piece of land, only on how many pieces the player has opened before.</summary>
    [Fact]
    public async Task AllClosedLandHasTheSamePrice()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 40 });
        var prices = ExpansionsConfig.Instance.farm;
        Assert.All(player.Ask(() => Closed().Select(id => Expansions.InstanceReadonly.GetRequirements(id)).ToArray()), price => Assert.Same(prices[0], price));
        Assert.Equal("Undefined expansion id 999", (await player.Refused(new Expansions.BeginUnlockExpansion { id = (ExpansionId)999 })).Message);

        static IEnumerable<ExpansionId> Closed() => Enumerable.Range(0, GlobalConfigs.Instance.homeScene.expansions.Length)
            .Select(id => (ExpansionId)id).Where(id => Expansions.InstanceReadonly.GetState(id) == Expansions.UnlockState.Locked);
    }

    /// <summary>The price of land depends on its position in the order of purchase. Older builds didn't store that for land being cleared.</summary>
    [Fact]
    public async Task LandBeingClearedInAnOldProfileHasAPriceAndDuration()
    {
        var player = await GamePlayer.Create();
        int end = player.Ask(() => Timestamp.Now).value + 600;
        player = await GamePlayer.Create(
            StoredProfile.Edit(player.Stored, land => land["inProgress"] = new BsonDocument("4", new BsonDocument("endTime", end)), nameof(Expansions)));
        Assert.Equal(Expansions.UnlockState.InProgress, player.Ask(() => Expansions.InstanceReadonly.GetState((ExpansionId)4)));
        Assert.NotNull(player.Ask(() => Expansions.InstanceReadonly.GetRequirements((ExpansionId)4)));
    }

    /// <summary>A building's order is its index among the buildings of the same kind. It determines the price and the number of slots.</summary>
    [Fact]
    public void BuildingOrderIsUpdatedAfterEachChange()
    {
        var (mill, field) = ((ItemId)1, (ItemId)2);
        var farm = new PlayerMapCollection();
        foreach (var (key, kind) in new[] { (5, mill), (2, mill), (3, field), (9, mill) })
            farm.AddEntity((SceneId)key, new() { id = kind });
        Assert.Equal([1, 0, 0, 2], farm.Keys.Select(farm.GetEntityOrder));
        Assert.Equal(3, farm.CountOf(mill));

        farm.Remove((SceneId)2);
        farm[(SceneId)9] = new() { id = field };

        Assert.Equal([0, 0, 1], farm.Keys.Select(farm.GetEntityOrder));
        Assert.Equal([(SceneId)3, (SceneId)9], farm.GetAllEntityById(field).Select(pair => pair.Key));
    }

    /// <summary>The deficit is the total price of everything that the player could buy or build next. Offers of coins depend on it.</summary>
    [Fact]
    public async Task DeficitOfAFarmIncludesAnimalsAndProductions()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 25 });
        var missing = player.Ask(DeficitCalculator.CalculateDeficit);
        Assert.True(missing[DeficitSourceType.Animals][ItemStackCurrency.Money] > 0);
        Assert.True(missing[DeficitSourceType.Productions][ItemStackCurrency.Money] > 0);
    }

    [Fact]
    public void MoneyDeficitAnalyticsListTheCostOfEachSource()
    {
        var plans = new Dictionary<DeficitSourceType, ItemStackCollection>
        {
            [DeficitSourceType.Houses] = new() { ItemStack.Money(300) },
            [DeficitSourceType.Slots] = new() { ItemStack.Money(200) },
        };
        var details = new AnalyticsMoneyDeficitDetails([], plans, 100, 400);
        Assert.Equal("""{"before_lvlup":{"deficit":100},"after_lvlup":{"houses":300,"slots":200,"deficit":-100}}""", details.ToJsonString().Replace(" ", ""));
    }

    [Theory]
    [InlineData(0, 32), InlineData(0, 255), InlineData(2, 1)]
    public async Task RoadsWithInvalidCellsOrLevelsAreRefused(sbyte level, byte cell)
    {
        var player = await GamePlayer.Create();
        await player.Refused(new Roads.SetRoad { roadsForSet = [new() { RoadBlockId = 1, RoadLevel = level, RoadIndexes = [cell] }] });
    }

    /// <summary>A player who changes the time zone gets no second reward on the same day.</summary>
    [Fact]
    public async Task DogGivesOneRewardADayInAnyTimeZone()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BefriendDog());
        Assert.NotEmpty(await player.PlayForRewards(new FarmDog.TryClaimDailyReward { timezone = Duration.Hours(14) }));
        foreach (int hours in (int[])[-12, 14, 0, -1000, 1000])
            Assert.Empty(await player.PlayForRewards(new FarmDog.TryClaimDailyReward { timezone = Duration.Hours(hours) }));
        player.Wait(Duration.Days(2));
        Assert.NotEmpty(await player.PlayForRewards(new FarmDog.TryClaimDailyReward()));
    }

    [Fact]
    public async Task NewPlayerStartsWithAValidCityAndOrders()
    {
        var player = await GamePlayer.Create();
        Assert.False(player.Ask(() => PlayerCity.InstanceReadonly.NeedValidate));
        Assert.NotEmpty(player.Ask(() => PlayerCity.InstanceReadonly.AvailableCharacters));
        Assert.DoesNotContain(null, player.Server<Orderboard>().orders);
        Assert.Equal("Invalid district index", (await player.Refused(new PlayerCity.UnlockDistrict { districtIndex = 3 })).Message);
    }
}
