/*
 * Checks how UI animations run over time: clips on a player, staggered fades of layout elements,
 * easing curves and the length of a timeline. The tests that need a canvas show their elements on
 * a stage, move its time forward by hand, and compare poses or alphas with values worked out
 * beforehand. The easing and timeline tests only compare returned values.
 */
namespace Corvane.Client.Tests;

public sealed class AnimationTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so no elements or running
    /// clips carry over.
    /// </summary>
    readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    /// <summary>Every clip counts as finished after one second, regardless of its length, and even if the game's clock is stopped.</summary>
    /// <param name="seconds">The length of the clip.</param>
    /// <param name="pose">The position in the clip after one second, from 0 to 1.</param>
    [Theory]
    [InlineData(2, .5f)]
    [InlineData(.4f, 1)]
    public void WaitForAClipTakesOneSecond(float seconds, float pose)
    {
        var panel = _stage.Show(new Moving());
        App.Clock.Scale = 0;
        var played = panel.PlayAnimationAsync(new Clip<Moving>(seconds, (panel, moment) => panel.Pose = moment));
        // Stops just short of the second, so a task that followed the .4-second clip's own length
        // would fail here.
        _stage.App.Advance(.95f);
        Assert.False(played.IsCompleted);
        Assert.True(_stage.App.Await(played));
        _stage.App.Frames(2);
        Assert.Equal(pose, panel.Pose, .02f);

        // One second has passed, so even a longer clip no longer changes the pose.
        panel.Pose = -1;
        // Clips write only values from 0 to 1, so -1 survives only if nothing writes the pose any
        // more.
        _stage.App.Frames(2);
        Assert.Equal(-1, panel.Pose);
    }

    [Fact]
    public void NewClipEndsTheOldOne()
    {
        var panel = _stage.Show(new Moving());
        // The offset of 10 shows which clip wrote the pose last.
        var (first, second) = (new Clip<Moving>(1, (panel, moment) => panel.Pose = moment), new Clip<Moving>(1, (panel, moment) => panel.Pose = 10 + moment));
        var played = panel.PlayAnimationAsync(first);
        _stage.App.Advance(.3f);
        panel.PlayAnimation(second);
        Assert.False(_stage.App.Await(played));
        _stage.App.Advance(.5f);
        // Half a second into the second clip the pose is about 10.5. A value below 2 would mean
        // that the first clip still runs.
        Assert.InRange(panel.Pose, 10.3f, 10.6f);

        played = panel.PlayAnimationAsync(first);
        panel.StopAnimations();
        Assert.False(_stage.App.Await(played));
        // Stopping moves the clip to its end, although its task reports false.
        Assert.Equal(1, panel.Pose);
    }

    [Fact]
    public void ElementsFadeInOneAfterAnother()
    {
        var elements = Enumerable.Range(0, 3).Select(_ => new AnimatedLayoutElement { animationDirection = new(0, -100), Rect = { Size = new(50) } }).ToArray();
        _stage.Show(new Panel { With = [new Row()], Children = [.. elements.Select(element => element.Object)] });
        var last = elements[2];
        float Alpha() => last.Object.Get<CanvasGroup>()!.Alpha;
        Assert.Equal((0, -100), (Alpha(), last.Rect.Shift.Y));

        Assert.Equal(.4f, last.Fade(fadeIn: true, force: true), 4);
        _stage.App.Advance(.08f);
        Assert.Equal(0, last.progress);
        _stage.App.Advance(.17f);
        // A quarter of the way is left at alpha .75, so the shift is -100 × .25 = -25.
        Assert.Equal((.75f, -25f), (Alpha(), last.Rect.Shift.Y), new Near(.1f));
        _stage.App.Advance(.2f);
        Assert.Equal((1, 0), (Alpha(), last.Rect.Shift.Y));

        // A hidden element doesn't change. The method still returns the usual duration.
        last.Object.Active = false;
        Assert.Equal(.4f, last.Fade(fadeIn: false, force: false), 4);
        Assert.Equal(1, last.progress);
    }

    /// <summary>
    /// For example, Quad at .5 gives 1 - .5² = .75, and QuadInOut at .25 gives 2 × .25² = .125.
    /// </summary>
    [Theory]
    [InlineData(EaseType.Linear, .3f, .3f)]
    [InlineData(EaseType.Quad, .5f, .75f)]
    [InlineData(EaseType.QuadIn, .5f, .25f)]
    [InlineData(EaseType.QuadInOut, .25f, .125f)]
    [InlineData(EaseType.QuadInOut, .75f, .875f)]
    [InlineData(EaseType.ExpoIn, 0, 0)]
    [InlineData(EaseType.ExpoIn, 1, 1)]
    [InlineData(EaseType.Expo, .5f, .924f)]
    [InlineData(EaseType.ExpoInOut, .5f, .5f)]
    public void EasingReturnsTheExpectedValue(EaseType type, float moment, float value) => Assert.Equal(value, Gui.Easing.GetEasedValue(type, moment), .001f);

    [Fact]
    public void TimelineLastsUntilItsLastPartEnds()
    {
        var target = new SceneObject();
        var animation = new GUIAnimation("Open",
        [
            new(GUIAnimationPart.Type.Simple, time: .2f) { duration = .5f },
            new(GUIAnimationPart.Type.Clip, time: .1f) { clip = new Clip<Moving>(.4f), duration = 9 },
            new(GUIAnimationPart.Type.AnimationComponent, time: .6f) { target = target },
        ]);
        // The parts end at .2 + .5 = .7, at .1 + .4 = .5 and at about .6. The clip's own length
        // counts, since its duration of 9 would give 9.1.
        Assert.Equal(.7f, animation.duration, 4);
        Assert.False(animation.PlayCoroutine(null).MoveNext());
    }

    sealed class Moving : UIAnimationPlayer
    {
        public float Pose { get; set; }
    }

    sealed class Near(float by) : IEqualityComparer<(float, float)>
    {
        /// <summary>
        /// Shifts are in a range a hundred times that of alphas, so .1 allows them to differ by up
        /// to 10.
        /// </summary>
        public bool Equals((float, float) a, (float, float) b) => MathF.Abs(a.Item1 - b.Item1) < by && MathF.Abs(a.Item2 - b.Item2) < by * 100;

        /// <summary>
        /// Values that are nearly equal must share a hash code, which only a constant guarantees.
        /// </summary>
        public int GetHashCode((float, float) value) => 0;
    }
}
