using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class RabbitTests : IDisposable
{
    readonly TestApp _app = TestApp.Start(new() { Draws = false });

    public void Dispose() => _app.Dispose();

    /// <summary>Each rabbit hops to the neighbouring point with the fewest rabbits. The total number of rabbits must stay the same.</summary>
    [Fact]
    public void RabbitsHopAndRest()
    {
        const int Count = 5;
        var rabbits = new RabbitJumpAnimation
        {
            rabbitPrefab = _ => new("rabbit"),
            count = Count,
            points = [new(0, 0, 0), new(1, 0, 0), new(0, 0, 1)],
            pairs = [new(0, 1), new(1, 2), new(2, 0)]
        };
        App.Scenes.Create("Test").Add(rabbits);

        var haveMoved = new HashSet<SceneObject>();
        bool hasAnyRested = false;
        for (int i = 0; i < 100; i++)
        {
            Vector3[] before = [.. rabbits.Children.Select(rabbit => rabbit.Position)];
            _app.Advance(.1f);
            Assert.Equal(Count, rabbits.PointsWeight.Sum());
            Assert.All(rabbits.PointsWeight, weight => Assert.InRange(weight, 0, Count));
            // The farthest points are one world unit from the origin. Rabbits stop near a point, not exactly on it.
            Assert.All(rabbits.Children, rabbit => Assert.InRange(rabbit.Position.Length(), 0, 1.2f));

            SceneObject[] moving = [.. rabbits.Children.Where((rabbit, index) => rabbit.Position != before[index])];
            haveMoved.UnionWith(moving);
            hasAnyRested |= moving.Length < Count;
        }
        Assert.Equal((Count, true), (haveMoved.Count, hasAnyRested));
    }
}
