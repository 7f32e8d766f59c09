using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests the lots of the whole town: what they look like at the water, and how quickly they react to changes.</summary>
public sealed class CityTests : TownGameTests
{
    [Fact]
    public void OnlyBuildingsAtTheWaterAreReflected()
    {
        Assert.True(IsReflected("port"));
        Assert.True(IsReflected("hydroplanePier"));
        Assert.False(IsReflected("cityHall"));

        static bool IsReflected(string name) => City.GetSlot<CitySlotBehaviour>(name).View!.isReflected;
    }

    /// <summary>The port has a gull in each of three places. Whenever the port comes into view, it shows one of them at random.</summary>
    [Fact]
    public void GullSitsInDifferentPlaces()
    {
        var port = City.GetSlot<PortEntityBehaviour>()!;
        var camera = WorldController.Instance!.CameraController;
        var places = new HashSet<Vector3>();
        // The chance that one of the places stays empty in all visits is less than one in a million.
        for (int visit = 0; visit < 40; visit++)
        {
            camera.SetCameraPosition(default);
            App.Frames(3);
            camera.SetCameraPosition(port.Object.WorldPosition);
            App.Frames(3);
            var gull = port.Object.AllBelow<PlayRandomAnimationComponent>().ToArray().Single();
            places.Add(gull.Object.WorldPosition);
        }
        Assert.Equal(3, places.Count);
    }

    /// <summary>Each change of the inventory notifies every lot that the player can use, so the lots must react quickly.</summary>
    [Fact]
    public void InventoryChangeIsCheapInATownWith150Lots()
    {
        // At 60 frames per second, a frame has 16 milliseconds. Other programs don't affect the measured time.
        const double allowedMilliseconds = 2;
        // This level is high enough for all lots. At a lower one, fewer of them would have signs to update.
        GetRich(level: 30, people: 500);
        AddLots(150);
        App.Advance(1);
        var lots = City.Object.AllBelow<CitySlotBehaviour>().ToArray();
        // This runs many updates, because some allocations might not happen in each of them.
        Assert.Equal(0, Allocations.Measure(() => UpdateLots(times: 50)));
        Assert.InRange(CpuTime.Measure(() => UpdateLots(times: 1)), 0, allowedMilliseconds);

        void UpdateLots(int times)
        {
            for (int i = 0; i < times; i++)
                foreach (var lot in lots)
                    if (lot.Interactable)
                        lot.UpdateTooltips();
        }
    }

    /// <summary>Adds copies of the first district's lots to the town, at least this many.</summary>
    void AddLots(int minimum)
    {
        var district = City.GetDistrict(0)!;
        for (int count = 0; count < minimum;)
            foreach (var slotData in district.Data.Slots)
            {
                var lot = GameScenePlayerCity.CreateEntity(slotData, City.Object)!;
                lot.Setup(district, slotData);
                App.Await(lot.Spawn(WorldController.Instance!.Home!));
                count++;
            }
    }
}
