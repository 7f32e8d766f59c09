using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks what the perks of the season's golden pass improve.</summary>
public class PerkTests
{
    [Fact]
    public async Task PerksEnlargeTheBarnAndShortenGrowthAndConstruction()
    {
        var player = await GrownPlayer.Create();
        var field = player.Ask(() => Recipes.InstanceReadonly.buildings.Values.OfType<RecipeHostFarm>().First());
        await player.Play(new Recipes.AddRecipe { building = field.sceneId, recipe = field.data.elements[0] });
        int barn = player.Ask(() => Inventory.InstanceReadonly.storageLimit);
        var ripe = player.Ask(() => field.FinishTime);

        foreach (string perk in (string[])["roomyBarn", "warmSoil", "manyHands"])
            await player.Exchange(new TestRequests.GivePerk { perk = ContentFiles.Get<PerkData>(perk) }, [], []);

        Assert.True(player.Ask(() => Inventory.InstanceReadonly.storageLimit) > barn);
        Assert.True(player.Ask(() => field.FinishTime) < ripe);

        var coop = ContentFiles.Get<ProductionBuildingData>("chickenCoop");
        var buy = player.Buy(coop);
        await player.Play(buy);
        var building = (PlayerBuilding)player.Server<PlayerMap>().objects[buy.GetResult().sceneId]!;
        Assert.True(building.buildDuration < coop.perInstanceData[1].buildDuration);

        var house = ContentFiles.Get<CityBuildingInstanceData>("lilyHouse");
        await player.Play(new TestRequests.SetCityLevel { sceneId = house.sceneId, level = 0 });
        await player.Play(new PlayerCity.UpgradeBuilding { sceneId = house.sceneId });
        Assert.True(player.Server<PlayerCity>().slots[house.sceneId]!.buildDuration < house.SlotData!.levels[0].duration);
    }

    /// <summary>The golden side of the season gives four perks, and later raises each to its second level.</summary>
    /// <param name="stages">The number of stages that the player completes.</param>
    /// <param name="level">The level that all four perks have then.</param>
    [Theory]
    [InlineData(8, 1), InlineData(20, 2)]
    public async Task GoldenPassRaisesAllPerksToTheirConfiguredEffect(int stages, int level)
    {
        var season = await SeasonRun.Begin();
        var player = season.Player;
        await player.Give(SeasonRun.GoldenPass);
        int barn = player.Ask(GetBarn);
        int energy = player.Ask(GetMaximumEnergy);

        await season.GivePoints(SeasonRun.Stages[..stages].Sum(stage => stage.points));

        Assert.Equal(GetEffect("roomyBarn"), player.Ask(GetBarn) * 100 / barn - 100);
        Assert.Equal(GetEffect("warmSoil"), player.Ask(GetGrowingTime) - 100);
        Assert.Equal(GetEffect("manyHands"), player.Ask(GetBuildingTime) - 100);
        // The only perk that adds a number instead of a percentage
        Assert.Equal(GetEffect("freshHead"), player.Ask(GetMaximumEnergy) - energy);

        int GetEffect(string perk) => ContentFiles.Get<PerkData>(perk).levels[level - 1];
    }

    static int GetBarn() => Inventory.InstanceReadonly.storageLimit;

    static int GetMaximumEnergy() => Inventory.InstanceReadonly.currency[CurrencyType.BlastEnergy].GetLimit();

    /// <summary>Returns how long a field needs, in percent of the time without perks.</summary>
    static int GetGrowingTime()
    {
        var wheat = ItemsMap.Instance.GetRecipe(GlobalConfigs.Instance.items.wheat.itemId)!;
        return Perks.ApplyProductionPerk(wheat, Duration.Seconds(100)).value;
    }

    /// <summary>Returns how long a building needs, in percent of the time without perks.</summary>
    static int GetBuildingTime()
    {
        var building = PlayerCity.InstanceReadonly.slots.Values.First(slot => slot.BaseBuildDuration >= Duration.Hours(1));
        return building.GetBuildDuration().value * 100 / building.BaseBuildDuration.value;
    }
}
