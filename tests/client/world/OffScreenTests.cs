using Engine.Testing;
using static Corvane.World.ScreenOffAnimator;

namespace Corvane.Client.Tests;

public sealed class OffScreenTests : IDisposable
{
    readonly TestApp _app = TestApp.Start(new() { Draws = false });

    public void Dispose() => _app.Dispose();

    /// <summary>Each time the model comes back into view, it can change its animation unnoticed. "walk" has a smaller probability than the others.</summary>
    /// <param name="algorithm">How the next animation is chosen.</param>
    /// <param name="luck">The random numbers, one for each time the model comes into view.</param>
    /// <param name="expected">The animation that was started last, after each random number. Empty if none was started yet.</param>
    [Theory]
    [InlineData(OffScreenAlgorithm.Linear, new[] { .6f, .4f, .9f, .9f }, " walk dance stand")]
    [InlineData(OffScreenAlgorithm.Random, new[] { .1f, .9f, .99f, .5f, .2f }, " dance dance walk stand")]
    public void ModelChangesItsAnimationWhileItIsOutOfView(OffScreenAlgorithm algorithm, float[] luck, string expected)
    {
        var model = new FakeModel { Object = { Position = Vector3.UnitX } };
        var hat = new SceneObject("hat") { Active = false };
        var animation = model.Object.Add(new FBXAnimationController(FakeModel.State("stand"), FakeModel.State("walk"), FakeModel.State("dance")));
        App.Scenes.Persistent.Add(model);
        var settings = new ScreenOffAnimatorSettings(algorithm,
            new("stand", 1), new("walk", .5f), new("dance", 1) { localPosition = Vector3.UnitY, specialObjects = [hat] });
        var switcher = new ScreenOffAnimator(settings, animation, new FixedRandom(luck));
        var area = new VisibilityArea();
        switcher.SubscribeToCullingGroup(area);

        // The animation doesn't change yet, because SetOffScreenEnabled(true) hasn't been called.
        area.Changed!(true);
        switcher.SetOffScreenEnabled(true);
        var seen = luck.Select(_ =>
        {
            area.Changed(false);
            area.Changed(true);
            _app.Frames(2);
            Assert.Equal(model.PlayingAnimation == "dance" ? (Vector3.UnitY, true) : (Vector3.UnitX, false), (model.Object.Position, hat.Active));
            return model.PlayingAnimation;
        });
        Assert.Equal(expected, string.Join(' ', seen));
    }

    [Fact]
    public void OneOfSeveralObjectsIsShown()
    {
        SceneObject[] signs = [new("open"), new("closed"), new("lunch")];
        var switcher = new ScreenOffObjectsActive([new(signs[0], 1), new(signs[1], 0), new(signs[2], 2)], new FixedRandom(.3f, .34f, 1, 0));
        var seen = Enumerable.Range(0, 4).Select(_ =>
        {
            switcher.OnPlay();
            return signs.Single(sign => sign.Active).Name;
        });
        Assert.Equal(["open", "lunch", "lunch", "open"], seen);
    }

    sealed class FixedRandom(params float[] values) : Random
    {
        int _next;

        public override float NextSingle() => values[_next++];
    }
}
