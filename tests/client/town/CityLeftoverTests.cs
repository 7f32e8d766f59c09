using System.Collections.Concurrent;

namespace Corvane.Client.Tests;

/// <summary>Tests that changes of buildings and districts leave no objects and no memory behind.</summary>
public sealed class CityLeftoverTests : IDisposable
{
    readonly ConcurrentQueue<string> _warnings = [];

    public CityLeftoverTests() => Log.Written += Keep;

    public void Dispose() => Log.Written -= Keep;

    /// <summary>Replaces a house's model, ground and wall again and again. The game renders frames, because the test also counts GPU objects.</summary>
    [Fact]
    public void ThousandChangesOfTheTownLeaveNothingBehind()
    {
        using var game = new StartedGame(draws: true);
        var app = game.App;
        // Rendering takes most of the time, so the window is tiny.
        app.Resize(96, 54);
        var city = WorldController.Instance!.Home!.PlayerCity;
        var house = city.GetSlot<CityBuildingBehaviour>("farmHouse");
        WorldController.Instance!.CameraController.SetCameraPosition(house.Object.WorldPosition);
        var area = city.GetDistrict(1)!.Object.GetBelow<CityDistrictArea>()!;
        var yard = house.Object.AddChild(new AreaBuilder());
        AssetReferenceGameObject[] looks = [house.GetViewForLevel(0), house.GetViewForLevel(1), house.slotData.SlotSkins.First().view];
        Change(30);
        var (objects, memory) = (app.GpuObjects, GetMemory());
        Change(1000);
        long after = GetMemory();
        Assert.DoesNotContain(_warnings, warning => warning.Contains("never disposed"));
        // The number may grow a little, because characters and vehicles move into view.
        Assert.InRange(app.GpuObjects, 1, objects + 50);
        // This limit allows for buffers that have grown, but not for a leak in each of the 1,000 changes.
        Assert.InRange(after - memory, long.MinValue, 1_000_000);

        // Also runs finalizers, because other tests may have left objects that only a finalizer frees.
        static long GetMemory()
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
            GC.Collect();
            return GC.GetTotalMemory(forceFullCollection: false);
        }

        void Change(int times)
        {
            for (int i = 0; i < times; i++)
            {
                app.Await(house.ReplaceSkinGroupView(looks[i % looks.Length], 0));
                area.SetVisible(i % 2 == 0);
                area.SetDirty();
                yard.Rebuild(forceRebuild: true);
                var wall = EntityWall.Create(house.slotData.wall, house.Object);
                if (i % 4 == 0)
                    app.Frames();
                wall.DestroyObject();
            }
            app.Frames(3);
        }
    }

    /// <summary>Collects the logged warnings. The engine logs one when it frees an object that was never disposed.</summary>
    void Keep(LogEntry entry)
    {
        if (entry.Level == LogLevel.Warning)
            _warnings.Enqueue(entry.Message);
    }
}
