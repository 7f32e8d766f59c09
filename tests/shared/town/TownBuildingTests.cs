using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the construction and the upgrades of the town's buildings.</summary>
public class TownBuildingTests
{
    /// <summary>Houses bring residents, and the café brings prosperity.</summary>
    [Theory]
    [InlineData("lilyHouse"), InlineData("kettleCafe")]
    public async Task UpgradeTakesItsPriceAndGivesItsRewards(string name)
    {
        var (player, current, next) = await PrepareUpgrade(name);
        var upgrade = new PlayerCity.UpgradeBuilding { sceneId = GetLot(name) };
        await player.Exchange(upgrade, next.cost, reward: []);
        Assert.Equal("StartBuild 1", player.Reported);

        // The same request finishes the upgrade.
        await player.WaitFor(upgrade, next.duration);
        var residents = ItemStack.Population(next.population - current.population);
        var prosperity = ItemStack.Prosperity(next.prosperity - current.prosperity);
        await player.Exchange(upgrade, next.finishCost, [.. next.reward, residents, prosperity]);
        Assert.Contains("EndBuild 1", player.Reported);
    }

    [Fact]
    public async Task UpgradedBuildingKeepsItsSkin()
    {
        var (player, _, next) = await PrepareUpgrade("lilyHouse");
        var lot = GetLot("lilyHouse");
        var ivy = ContentFiles.Get<CitySlotSkinData>("lilyHouseIvy");
        await player.Give(ItemStack.CitySlotSkin(ivy, 1));
        await player.Play(new PlayerCity.SetSlotSkin { sceneId = lot, groups = [new() { skin = ivy }] });

        var upgrade = new PlayerCity.UpgradeBuilding { sceneId = lot };
        await player.Play(upgrade);
        player.Wait(next.duration);
        await player.Play(upgrade);

        Assert.Equal([ivy], player.Ask(() => PlayerCity.InstanceReadonly.slots[lot]!.GetCurrentSkins().ToArray()));
    }

    [Fact]
    public async Task FinishedMarketIsFullOfOffers()
    {
        var player = await Build("market");
        var offers = player.Server<Market>().slots!;
        Assert.NotEmpty(offers);
        Assert.DoesNotContain(null, offers);
    }

    [Fact]
    public async Task FinishedPierHasAPlaneThatCanFly()
    {
        var player = await Build("hydroplanePier");
        Assert.Equal(0, player.Ask(() => Hydroplanes.InstanceReadonly.GetFreePlaneIndex()));
    }

    [Fact]
    public async Task FinishedBureauHasAnOrder()
    {
        var player = await Build("bureau");
        Assert.True(player.Ask(() => ArchitectureBureau.InstanceReadonly is { IsCooldown: false, order: not null }));
    }

    static SceneId GetLot(string building) => ContentFiles.Get<CitySlotInstanceData>(building).sceneId;

    /// <summary>Creates a player who can upgrade a building of the town now, and pay for it.</summary>
    /// <returns>The player, the current level of the building, and the next one.</returns>
    static async Task<(GamePlayer player, CityBuildingSlotLevelData current, CityBuildingSlotLevelData next)> PrepareUpgrade(string name)
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 5 });
        // Unlocks the next levels of the buildings, which the town doesn't have yet.
        await player.Play(new TestRequests.SetLevel { level = 39 });
        int level = player.Ask(() => PlayerCity.InstanceReadonly.slots[GetLot(name)]!.buildingLevel);
        var levels = ContentFiles.Get<CityBuildingSlotData>(name).levels; // The first entry is level 1.
        var (current, next) = (levels[level - 1], levels[level]);
        await player.Give([.. next.cost, .. next.finishCost]);
        return (player, current, next);
    }

    /// <summary>Creates a player who builds the first level of a building as soon as the player level allows it.</summary>
    static async Task<GamePlayer> Build(string name)
    {
        var plan = ContentFiles.Get<CityBuildingSlotData>(name).levels[0];
        var player = await GamePlayer.Create();
        // The town contains everything except this building, which the player hasn't been able to build before.
        await player.Play(new TestRequests.BuildTown { level = plan.requiredLevel - 1 });
        await player.Play(new TestRequests.SetLevel { level = plan.requiredLevel });
        await player.Give(plan.cost);
        var build = new PlayerCity.UpgradeBuilding { sceneId = GetLot(name) };
        await player.Exchange(build, plan.cost, reward: []);
        player.Wait(plan.duration);
        await player.Exchange(build, price: [], plan.reward);
        return player;
    }
}
