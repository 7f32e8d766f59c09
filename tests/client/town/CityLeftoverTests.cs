using System.Collections.Concurrent;

namespace Corvane.Client.Tests;

/// <summary>Looks, levels and districts change for as long as somebody plays.</summary>
public sealed class CityLeftoverTests : IDisposable
{
    readonly ConcurrentQueue<string> _warnings = [];

    public CityLeftoverTests() => Log.Written += Keep;

    public void Dispose() => Log.Written -= Keep;

    /// <summary>Much of it is drawn, or the graphics card would hold nothing that could be forgotten.</summary>
    [Fact]
    public void AThousandChangesLeaveNothingBehind()
    {
        using var game = new StartedGame(draws: true);
        var app = game.App;
        // Most of the time goes into pixels.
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
        // The life of the town goes on and brings some new things into view.
        Assert.InRange(app.GpuObjects, 1, objects + 50);
        // A kept buffer may grow once; what each change leaves behind is more.
        Assert.InRange(after - memory, long.MinValue, 1_000_000);

        // What other tests have left for the finalizer goes first.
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

    /// <summary>The engine frees what was forgotten when it is collected, and tells so.</summary>
    void Keep(LogEntry entry)
    {
        if (entry.Level == LogLevel.Warning)
            _warnings.Enqueue(entry.Message);
    }
}
