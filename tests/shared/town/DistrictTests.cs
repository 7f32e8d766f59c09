using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the districts of the town, which players open one after another.</summary>
public class DistrictTests
{
    [Fact]
    public async Task NewPlayerStartsWithAValidCityAndOrders()
    {
        var player = await GamePlayer.Create();
        Assert.False(player.Ask(() => PlayerCity.InstanceReadonly.NeedValidate));
        Assert.NotEmpty(player.Ask(() => PlayerCity.InstanceReadonly.AvailableCharacters));
        Assert.DoesNotContain(null, player.Server<Orderboard>().orders);
    }

    [Fact]
    public async Task DistrictOpensForItsPriceAndBringsItsBuildings()
    {
        var player = await GamePlayer.Create();
        var harbour = ContentFiles.Get<CityDistrictData>("harbourSteps");
        // The district also requires residents, so the player needs a town. But a town of the district's own level would already include the district.
        int level = harbour.prerequisites.level;
        await player.Play(new TestRequests.BuildTown { level = level - 1 });
        await player.Play(new TestRequests.SetLevel { level = level });
        await player.Give(harbour.cost);

        await player.Exchange(new PlayerCity.UnlockDistrict { districtIndex = harbour.Id }, harbour.cost, reward: []);

        Assert.Equal("OpenDistrict 1", player.Reported);
        // The port is there from the start, with its first ship.
        var port = ContentFiles.Get<CitySlotInstanceData>("port").sceneId;
        Assert.True(player.Ask(() => PlayerCity.InstanceReadonly.IsSlotUnlocked(port)));
        Assert.NotNull(Assert.Single(player.Server<Cargoport>().ships!));
    }

    [Fact]
    public async Task PlayerCannotSkipADistrict()
    {
        var player = await GamePlayer.Create();
        var weaversRow = ContentFiles.Get<CityDistrictData>("weaversRow"); // Comes after harbourSteps, which new players don't have yet.
        await player.Refused(new PlayerCity.UnlockDistrict { districtIndex = weaversRow.Id }, "Invalid district index");
    }
}
