using Corvane.Gui.Games;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests the river along which the plane flies: where its scenery appears, and how much time and memory a race needs.</summary>
public sealed class RiverRaceCourseTests : RiverRaceEventTests
{
    /// <summary>Objects that have left the window on the left appear again further along the river. The player mustn't see that.</summary>
    [Fact]
    public void SceneryReappearsOutsideAWideWindow()
    {
        App.Resize(2560, 720);
        var course = OpenRace().Game.Course;
        var unit = course.At(Vector2.UnitX) - course.At(Vector2.Zero);
        SceneObject[] scenery = [.. course.Object.Children.ToArray().Where(thing => thing.Get<Camera>() == null)];
        float[] before = GetPositions();
        int reappeared = 0;
        // In all, the camera moves by twice the width of the window, so most of the scenery leaves it on the left.
        for (int step = 0; step < 200; step++)
        {
            course.ScrollPosition += 40;
            float[] now = GetPositions();
            float rightEdge = course.ScrollPosition + course.ViewDistance;
            foreach (var (position, previous) in now.Zip(before))
            {
                if (position == previous)
                    continue;
                Assert.True(position > rightEdge, $"Something has appeared at {position}, left of {rightEdge}.");
                reappeared++;
            }
            before = now;
        }
        Assert.NotEqual(0, reappeared);

        // Returns the positions of all scenery along the course.
        float[] GetPositions() => [.. scenery.Select(thing => Vector3.Dot(thing.Position, unit) / unit.LengthSquared())];
    }

    /// <summary>Everything that appears on the course is created before the race and used again, so that the race doesn't stutter.</summary>
    [Fact]
    public void RaceAllocatesAlmostNoMemory()
    {
        // Enough for a few objects in the whole race. If each frame created only the smallest possible object, that would be more than 25,000 bytes.
        const long allowedBytes = 5000;
        var costs = MeasureRace();
        // Leaves out the first second and the last frame, in which the race begins and ends.
        // Also leaves out the worst 0.5 % of the frames, because the game does some regular work every few seconds.
        var memory = costs.Skip(60).SkipLast(1).Select(cost => cost.AllocatedBytes).OrderDescending().Skip(costs.Count / 200);
        Assert.InRange(memory.Sum(), 0, allowedBytes);
    }

    [Fact]
    public void RaceNeedsLittleTimeForEachFrame()
    {
        // At 60 frames per second, a frame has 16 milliseconds. Most of them must be left for drawing, which this test doesn't do, and for slow devices.
        const double allowedMilliseconds = 1;
        var costs = MeasureRace();
        // Other programs may be using the processor, so only the fastest quarter of the frames counts.
        double slowestOfFastQuarter = costs.Select(cost => cost.MainThreadMilliseconds).Order().ElementAt(costs.Count / 4);
        Assert.InRange(slowestOfFastQuarter, 0, allowedMilliseconds);
    }

    /// <summary>Flies a whole race, and returns what each of its frames has cost.</summary>
    List<FrameCost> MeasureRace()
    {
        // The seed chooses the segments of the track, so each run measures the same race.
        var race = OpenRaceOn("hundredTurns", seed: 7);
        HideFarm();
        List<FrameCost> costs = [];
        new RacePilot(App, race).Fly(eachFrame: () => costs.Add(App.LastFrame));
        App.Until(() => Top is PlaneMiniGameWinScreen);
        Assert.Equal(1, race.Game.RaceProgress);
        // The limits in the tests are meant for a race of 20 seconds to about a minute, at 60 frames per second.
        Assert.InRange(costs.Count, 1200, 4000);
        return costs;
    }

    /// <summary>Removes what would also allocate memory: the farm's animals, and the town's cars, which drive on in hidden streets.</summary>
    static void HideFarm()
    {
        WorldController.Instance!.Home!.Object.Active = false;
        foreach (var vehicle in GameSceneTraffic.Get()!.Object.Parent!.AllBelow<RandomTrafficBehaviour>(inactive: true).ToArray())
            vehicle.DestroyObject();
    }
}
