using Corvane.Gui.Games;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests the river along which the plane flies: where its scenery appears, and what it costs.</summary>
public sealed class RiverRaceCourseTests : RiverRaceEventTests
{
    [Fact]
    public void SceneryAppearsOutsideAWideWindow()
    {
        App.Resize(2560, 720);
        var course = OpenRace().Game.Course;
        var unit = course.At(Vector2.UnitX) - course.At(Vector2.Zero);
        SceneObject[] scenery = [.. course.Object.Children.ToArray().Where(thing => thing.Get<Camera>() == null)];
        float[] before = GetPositions();
        for (int step = 0; step < 200; step++)
        {
            course.ScrollPosition += 40;
            float[] now = GetPositions();
            float rightEdge = course.ScrollPosition + course.ViewDistance;
            Assert.All(now.Zip(before), thing =>
            {
                var (position, previous) = thing;
                Assert.True(position == previous || position > rightEdge, $"Something has appeared at {position}, left of {rightEdge}.");
            });
            before = now;
        }

        // Returns the positions of all scenery along the course.
        float[] GetPositions() => [.. scenery.Select(thing => Vector3.Dot(thing.Position, unit) / unit.LengthSquared())];
    }

    /// <summary>Measures every frame of a whole race. Nothing that appears on the course may allocate memory.</summary>
    [Fact]
    public void RaceTakesLittleTimeAndMemory()
    {
        var race = OpenRaceOn("hundredTurns", seed: 7);
        HideFarm();
        var costs = new List<FrameCost>(4000);
        new RacePilot(App, race).Fly(eachFrame: () => costs.Add(App.LastFrame));
        App.Until(() => Top is PlaneMiniGameWinScreen);
        Assert.Equal(1, race.Game.RaceProgress);
        Assert.InRange(costs.Count, 1200, 4000);

        // Leaves out the first second and the last frame, in which the race begins and ends.
        // Also leaves out the worst 0.5 % of the frames, because the game does some regular work every few seconds.
        var memory = costs.Skip(60).SkipLast(1).Select(cost => cost.AllocatedBytes).OrderDescending().Skip(costs.Count / 200);
        Assert.InRange(memory.Sum(), 0, 5000);

        // Other programs may be using the processor, so only the fastest quarter of the frames counts.
        double slowestOfFastQuarter = costs.Select(cost => cost.MainThreadMilliseconds).Order().ElementAt(costs.Count / 4);
        Assert.InRange(slowestOfFastQuarter, 0, 1);
    }

    /// <summary>Removes what would also allocate memory: the farm's animals, and the town's cars, which drive on in hidden streets.</summary>
    static void HideFarm()
    {
        WorldController.Instance!.Home!.Object.Active = false;
        foreach (var vehicle in GameSceneTraffic.Get()!.Object.Parent!.AllBelow<RandomTrafficBehaviour>(inactive: true).ToArray())
            vehicle.DestroyObject();
    }
}
