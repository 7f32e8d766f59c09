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
}
