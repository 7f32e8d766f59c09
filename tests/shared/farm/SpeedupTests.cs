/*
 * Each test brings a grown player into a state where something takes time, then pays to shorten or
 * end that wait. Crops are sown by SowSlowestCrop, and the tests of the two ways to speed up
 * fields compare finish times or finished states. The other tests start a wait, if none is running
 * yet, and hand a speedup request and a finishing request to AssertDiamondsEndTheWait, which sends
 * them in a fixed order.
 */
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks how players shorten the waiting times of the farm and the town, with compost or with diamonds.</summary>
public class SpeedupTests
{
    /// <summary>What the player pays to finish something, in diamonds. More than the price is accepted, too.</summary>
    const int Diamonds = 50;

    /// <summary>Compost shortens the growing time of a field by a fixed duration. It can't speed up other buildings.</summary>
    [Fact]
    public async Task CompostShortensTheGrowingTimeOfAField()
    {
        var player = await GrownPlayer.Create();
        var field = (await SowSlowestCrop(player, fieldCount: 1))[0];
        // Read before the compost is used, because the same field object reports the earlier time
        // afterwards.
        var ripe = player.Ask(() => field.FinishTime);
        await player.Give(field.data.speedupCost);

        await player.Exchange(UseCompost(field.sceneId), field.data.speedupCost, []);

        Assert.Equal(ripe - field.data.speedupDuration, player.Ask(() => field.FinishTime));
        // The message matters: the player has just spent the compost, so a refusal without it
        // could also mean that the cost can't be paid.
        await player.Refused(UseCompost(GetTree(player)), "Not a farm");

        // A negative number of diamonds stands for compost.
        static Recipes.SpeedupRecipe UseCompost(SceneId building) => new() { building = building, cash = -1 };
    }

    [Fact]
    public async Task DiamondsRipenSeveralFieldsTogether()
    {
        var player = await GrownPlayer.Create();
        var fields = await SowSlowestCrop(player, fieldCount: 2);
        // Each field has its own price, which depends on its finish time. The request carries one
        // price per field, and the player pays their sum, so the fixed amount of the other tests
        // doesn't fit here.
        int[] prices = player.Ask(() => fields.Select(field => SharedUtils.GetSpeedupCashCost(field.FinishTime)).ToArray());
        var speedup = new Recipes.SpeedupRecipes();
        for (int i = 0; i < fields.Length; i++)
            speedup.Add(fields[i].sceneId, prices[i]);

        await player.Exchange(speedup, [ItemStack.Cash(prices.Sum())], []);

        Assert.True(player.Ask(() => fields.All(field => field.Finished)));
    }

    [Fact]
    public async Task DiamondsRipenFruit()
    {
        var player = await GrownPlayer.Create();
        var tree = GetTree(player);
        await AssertDiamondsEndTheWait(
            player, new Recipes.SpeedupRecipe { building = tree, cash = Diamonds }, finish: new Recipes.CollectRecipe { building = tree });
    }

    [Fact]
    public async Task DiamondsFinishABuildingOnTheFarm()
    {
        var player = await GrownPlayer.Create();
        var buy = player.Buy(ContentFiles.Get<ProductionBuildingData>("chickenCoop"));
        await player.Play(buy);
        // The building gets its id when the purchase is processed, so the result can only be read
        // after the request has been played.
        var id = buy.GetResult().sceneId;
        await AssertDiamondsEndTheWait(
            player, new PlayerMap.SpeedupBuildingStepRequest { id = id, cash = Diamonds }, finish: new PlayerMap.BuildBuildingStepRequest { id = id });
    }

    [Fact]
    public async Task DiamondsOpenLand()
    {
        var player = await GrownPlayer.Create();
        var land = (ExpansionId)2;
        // Opening land costs items of its own, apart from the diamonds. They are given first, so
        // that the next request can start the wait.
        await player.Give(ExpansionsConfig.Instance.farm[0].cost);
        await player.Play(new Expansions.BeginUnlockExpansion { id = land });
        await AssertDiamondsEndTheWait(
            player, new Expansions.SpeedupUnlockExpansion { id = land, cash = Diamonds }, finish: new Expansions.EndUnlockExpansion { id = land });
    }

    [Fact]
    public async Task DiamondsFinishAHouseInTheTown()
    {
        var player = await GrownPlayer.Create();
        var house = ContentFiles.Get<CityBuildingInstanceData>("lilyHouse").sceneId;
        // The level is set to 0 so that the upgrade starts from a known state, whatever the grown
        // player's town looks like.
        await player.Play(new TestRequests.SetCityLevel { sceneId = house, level = 0 });
        // The same request starts and finishes the house.
        var upgrade = new PlayerCity.UpgradeBuilding { sceneId = house };
        await player.Play(upgrade);
        await AssertDiamondsEndTheWait(player, new PlayerCity.SpeedupUpgradeBuilding { sceneId = house, cash = Diamonds }, finish: upgrade);
    }

    [Fact]
    public async Task DiamondsFinishADecorationInTheTown()
    {
        var player = await GrownPlayer.Create();
        var fountain = ContentFiles.Get<CityDecorationInstanceData>("squareFountain").sceneId;
        await player.Give(ContentFiles.Get<CityDecorationSlotData>("squareFountain").cost);
        await player.Play(new PlayerCity.StartBuildDecor { sceneId = fountain });
        await AssertDiamondsEndTheWait(
            player,
            new PlayerCity.SpeedupDecorRequest { sceneId = fountain, cash = Diamonds },
            finish: new PlayerCity.CompleteBuildDecor { sceneId = fountain });
    }

    /// <summary>Checks that something can't be finished yet, but can be as soon as the player has paid for it.</summary>
    static async Task AssertDiamondsEndTheWait(GamePlayer player, RequestBase speedup, RequestBase finish)
    {
        // Without this refusal, the test would also pass if there were no wait at all. The same
        // request object is sent again below, so only the payment in between can explain the
        // different outcome.
        await player.Refused(finish);
        await player.Exchange(speedup, [ItemStack.Cash(Diamonds)], []);
        await player.Play(finish);
    }

    /// <summary>Sows the crop that needs the most time, and returns its fields.</summary>
    static async Task<RecipeHostFarm[]> SowSlowestCrop(GamePlayer player, int fieldCount)
    {
        // The count must be at least 1, because the crop is chosen from the first field. If the
        // player has fewer fields than requested, the array is shorter. Callers read the returned
        // objects again after a speedup to see the new state.
        var fields = player.Ask(() => Recipes.InstanceReadonly.buildings.Values.OfType<RecipeHostFarm>().Take(fieldCount).ToArray());
        var crop = player.Ask(() => fields[0].data.elements.MaxBy(recipe => recipe.duration.value)!);
        // The cost of a recipe covers one field, so two fields need twice the items.
        await player.Give([.. crop.cost.Multiply(fieldCount)]);
        await player.Play(new Recipes.AddRecipes { recipe = crop, list = [.. fields.Select(field => new Recipes.BuildingSlotInfo(field.sceneId, 0))] });
        return fields;
    }

    /// <summary>
    /// Returns the key of the first tree among the buildings, and throws if the player has none.
    /// </summary>
    static SceneId GetTree(GamePlayer player) => player.Ask(() => Recipes.InstanceReadonly.buildings.First(pair => pair.Value is RecipeHostTree).Key);
}
