using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class BoatTests : IDisposable
{
    readonly TestApp _app = TestApp.Start(new() { Draws = false });

    public void Dispose() => _app.Dispose();

    /// <summary>The first boat crosses the water and disappears. After a pause, the second one comes from the other side.</summary>
    [Fact]
    public void BoatsCrossTheWaterOneAfterAnother()
    {
        SceneObject first = new("first"), second = new("second");
        var animator = new DirectionalBezierAnimator
        {
            // A straight path from x = 0 to x = 4, with control points before and after each end.
            points = [new(-1, 0, 0), new(0, 0, 0), new(1, 0, 0), new(3, 0, 0), new(4, 0, 0), new(5, 0, 0)],
            // Each boat needs two seconds, and the pause is just as long.
            speed = [2, 2],
            cycleDelay = 2,
            movingObject = [first, second],
            Children = [first, second],
        };
        App.Scenes.Create("Test").Add(animator);

        _app.Advance(1);
        Assert.Equal((true, false), (first.Active, second.Active));
        Assert.Equal(2, first.Position.X, .2f);

        _app.Advance(1.5f);
        Assert.Equal((false, false), (first.Active, second.Active));

        _app.Advance(2);
        Assert.Equal((false, true), (first.Active, second.Active));
        Assert.InRange(second.Position.X, 2, 4);

        _app.Advance(4);
        Assert.True(first.Active);
    }
}
