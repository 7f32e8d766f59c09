using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the districts of the town, which players open one after another.</summary>
public class DistrictTests
{
    /// <summary>The new district already contains the port, whose first ship is there at once.</summary>
    [Fact]
    public async Task DistrictOpensForItsPrice()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 6 });
        await player.Play(new TestRequests.SetLevel { level = 7 });
        var harbour = ContentFiles.Get<CityDistrictData>("harbourSteps");
        await player.Give(harbour.cost);
        await player.Exchange(new PlayerCity.UnlockDistrict { districtIndex = 1 }, harbour.cost, reward: []);
        Assert.Equal("OpenDistrict 1", player.Reported);
        var port = ContentFiles.Get<CitySlotInstanceData>("port").sceneId;
        Assert.True(player.Ask(() => PlayerCity.InstanceReadonly.IsSlotUnlocked(port)));
        Assert.NotNull(Assert.Single(player.Server<Cargoport>().ships!));
    }

    [Fact]
    public async Task NewPlayerStartsWithAValidCityAndOrders()
    {
        var player = await GamePlayer.Create();
        Assert.False(player.Ask(() => PlayerCity.InstanceReadonly.NeedValidate));
        Assert.NotEmpty(player.Ask(() => PlayerCity.InstanceReadonly.AvailableCharacters));
        Assert.DoesNotContain(null, player.Server<Orderboard>().orders);
        // The player hasn't opened the districts before this one.
        await player.Refused(new PlayerCity.UnlockDistrict { districtIndex = 3 }, "Invalid district index");
    }
}
