using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the construction and the upgrades of the town's buildings.</summary>
public class TownBuildingTests
{
    /// <summary>The house has a skin and brings residents, and the café brings prosperity.</summary>
    [Theory]
    [InlineData("lilyHouse"), InlineData("kettleCafe")]
    public async Task UpgradedBuildingGivesItsRewardAndKeepsItsSkins(string name)
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 5 });
        var lot = GetLot(name);
        var building = player.Ask(() => (PlayerCitySlotBuilding)PlayerCity.InstanceReadonly.slots[lot]!);
        CitySlotSkinData[] skins = [.. building.data!.SlotSkins.Take(1)];
        await player.Play(new TestRequests.SetLevel { level = 39 });
        await UseSkins(player, lot, skins);

        var current = building.data!.levels[building.level - 1];
        var next = player.Ask(() => building.LevelData!);
        await player.Give([.. next.cost, .. next.finishCost]);
        var upgrade = new PlayerCity.UpgradeBuilding { sceneId = lot };
        await player.Exchange(upgrade, next.cost, reward: []);
        Assert.Equal("StartBuild 1", player.Reported);

        await player.WaitFor(upgrade, next.duration);
        var residents = ItemStack.Population(next.population - current.population);
        var prosperity = ItemStack.Prosperity(next.prosperity - current.prosperity);
        await player.Exchange(upgrade, next.finishCost, [.. next.reward, residents, prosperity]);
        Assert.Contains("EndBuild 1", player.Reported);
        Assert.Equal(skins, player.Ask(() => PlayerCity.InstanceReadonly.slots[lot]!.GetCurrentSkins().ToArray()));
    }

    /// <summary>These buildings add new parts to the game.</summary>
    [Theory]
    [InlineData("market"), InlineData("hydroplanePier"), InlineData("bureau")]
    public async Task FinishedBuildingOpensAtOnce(string name)
    {
        var plan = ContentFiles.Get<CityBuildingSlotData>(name).levels[0];
        var player = await GamePlayer.Create();
        // The town contains everything except this building, which the player hasn't been able to build before.
        await player.Play(new TestRequests.BuildTown { level = plan.requiredLevel - 1 });
        await player.Play(new TestRequests.SetLevel { level = plan.requiredLevel });
        var build = new PlayerCity.UpgradeBuilding { sceneId = GetLot(name) };
        await player.Give(plan.cost);
        await player.Exchange(build, plan.cost, reward: []);
        player.Wait(plan.duration);
        await player.Exchange(build, price: [], plan.reward);
        Assert.True(player.Ask(() => name switch
        {
            "market" => Market.InstanceReadonly.slots is { Length: > 0 } offers && !offers.Contains(null),
            "hydroplanePier" => Hydroplanes.InstanceReadonly.GetFreePlaneIndex() == 0,
            _ => ArchitectureBureau.InstanceReadonly is { IsCooldown: false, order: not null },
        }));
    }

    static SceneId GetLot(string building) => ContentFiles.Get<CitySlotInstanceData>(building).sceneId;

    static async Task UseSkins(GamePlayer player, SceneId lot, CitySlotSkinData[] skins)
    {
        await player.Give([.. skins.Select(skin => ItemStack.CitySlotSkin(skin, 1))]);
        List<PlayerCity.SetSlotSkin.SkinGroup> groups = [.. skins.Select(skin => new PlayerCity.SetSlotSkin.SkinGroup { skin = skin })];
        await player.Play(new PlayerCity.SetSlotSkin { sceneId = lot, groups = groups });
    }
}
