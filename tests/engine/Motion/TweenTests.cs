/*
 * Checks tweens and sequences by running them on a panel while a test app advances in frames of .1
 * seconds, without drawing. The tests compare the object's scale or position, the order of the
 * texts in _calls, and the result of Outcome. A new tween replaces an older one only when a frame
 * runs, whereas KillTweens and a change of Elapsed take effect at once, so the tests differ in
 * whether they run a frame before they check.
 */
using Engine.Testing;

namespace Engine.Tests;

public sealed class TweenTests : IDisposable
{
    readonly TestApp _app = TestApp.Start(new() { Draws = false, FrameTime = .1f });
    readonly Panel _owner;
    readonly List<string> _calls = [];

    public TweenTests() => _owner = App.Scenes.Persistent.Add(new Panel());

    public void Dispose() => _app.Dispose();

    SceneObject Thing => _owner.Object;

    [Fact]
    public void TweenReachesItsEndValueAndCompletes()
    {
        var tween = Thing.ScaleTo(2, 1, Ease.Linear);
        _app.Advance(.5f);
        Assert.Equal(1.5f, Thing.Scale.X, 3);
        Assert.Null(Outcome(tween));
        _app.Advance(.5f);
        Assert.Equal(2, Thing.Scale.X);
        Assert.Equal(true, Outcome(tween));
        _app.Advance(.5f);
        Assert.Equal(2, Thing.Scale.X);
    }

    [Fact]
    public void ANewTweenReplacesTheOneOfTheSameProperty()
    {
        var opening = Thing.ScaleTo(2, 1, Ease.Linear);
        var turn = Thing.TurnTo(Rotation.FromDegrees(0, 90, 0), 1);
        _app.Advance(.5f);
        var closing = Thing.ScaleTo(1, .2f, Ease.Linear);
        // The older tween is still running here, because the new one takes over its property in
        // the next frame. The turn changes another property and must survive this.
        Assert.True(opening.IsRunning);
        _app.Frames();
        Assert.Equal(false, Outcome(opening));
        Assert.True(turn.IsRunning);
        // Together with the frame above, this makes up the .2 seconds of the closing tween.
        _app.Advance(.1f);
        Assert.Equal((1, true), (Thing.Scale.X, Outcome(closing)));
    }

    [Fact]
    public void EndlessSequenceEndsWhenAnotherTweenTakesItsProperty()
    {
        var pulse = new Sequence(_owner).Append(Thing.ScaleTo(2, .2f)).Append(Thing.ScaleTo(1, .2f)).Repeat();
        // One round takes .4 seconds, so the sequence is now in its third round.
        _app.Advance(1.1f);
        Assert.True(pulse.IsRunning);
        Thing.ScaleTo(5, 0);
        // If the sequence were still running, it would overwrite the 5 during this second.
        _app.Advance(1);
        Assert.Equal((false, 5), (pulse.IsRunning, Thing.Scale.X));
    }

    [Fact]
    public void TweenOfZeroSecondsSetsItsValueInTheSameFrame()
    {
        // The tween starts as late as LateUpdate, but its value must be there when this same frame
        // is over.
        var late = App.Scenes.Persistent.Add(new LateCaller { Call = () => Thing.ScaleTo(3, 0) });
        _app.Frames();
        Assert.Equal(3, Thing.Scale.X);
        late.DestroyObject();
    }

    [Fact]
    public void AKilledTweenCallsBackAndEndsWaitsForItAtOnce()
    {
        // The task is fetched before the kill, to show that code which is already waiting is
        // released, with false as its result.
        var waiting = Thing.ScaleTo(2, 1, Ease.Linear).OnEnd(done => _calls.Add($"killed {done}")).Ended;
        _app.Advance(.5f);
        Thing.KillTweens();
        Assert.Equal(["killed False"], _calls);
        Assert.True(waiting.IsCompleted, "Code that awaits the tween still waits");
        Assert.False(_app.Await(waiting));
        // A kill leaves the value where it was, halfway from 1 to 2.
        Assert.Equal(1.5f, Thing.Scale.X, 3);
    }

    [Fact]
    public void SequenceKeepsItsOrderEvenInOneLargeStep()
    {
        var sequence = new Sequence(_owner);
        // On the time line, a lasts from 0 to 1 and b from 0 to .5. The call comes at 1, c waits
        // .3 seconds and lasts from 1.3 to 1.5, and d lasts from .1 to .2.
        sequence
            .Append(Note("a", 1))
            .Join(Note("b", .5f))
            .Call(() => _calls.Add("between"))
            .Append(Note("c", .2f).After(.3f))
            .Insert(.1f, Note("d", .1f));
        Assert.Equal(1.5f, sequence.Duration, 4);
        // One step jumps beyond the end, and yet the callbacks must come in the order of their
        // times, not in the order in which the parts were added.
        sequence.Elapsed = 5;
        Assert.Equal(["a starts", "b starts", "d starts", "d ends", "b ends", "a ends", "between", "c starts", "c ends"], _calls);
        Assert.Equal(true, Outcome(sequence));
    }

    [Fact]
    public void EachPartOfASequenceReachesItsEndValue()
    {
        // The fixed seed gives the same lengths and delays in each run, so a failure can be
        // repeated.
        var random = new Random(5);
        for (int round = 0; round < 50; round++)
        {
            int ended = 0;
            var values = new float[10];
            var sequence = new Sequence(_owner);
            for (int i = 0; i < values.Length; i++)
            {
                // The setter needs its own copy, because all closures in a for loop share i, which
                // is 10 once the loop is over.
                int index = i;
                sequence.Append(_owner.Animate(0, 1, random.NextSingle(), value => values[index] = value)
                    .After(random.NextSingle()).OnEnd(completed => ended += completed ? 1 : 0));
            }
            sequence.Repeat(round % 3 + 1);
            _app.Await(sequence.Ended);
            // The sequence runs one to three times, but each part must report its completion only
            // once.
            Assert.Equal(values.Length, ended);
            Assert.All(values, value => Assert.Equal(1, value));
        }
    }

    [Fact]
    public void RepeatedTweenCanRunBackAndForth()
    {
        float value = -1;
        // The negative delay must not shorten the tween, which still lasts 3 * 1 seconds.
        var tween = _owner.Animate(0, 10, 1, at => value = at, Ease.Linear).Repeat(3, backAndForth: true).After(-5);
        Assert.Equal(3, tween.Duration);
        // The value rises in the first second, falls in the second and rises in the third. At 1.2
        // it has come back by 2 from 10, which gives 8.
        foreach (var (elapsed, expected) in ((float, float)[])[(.5f, 5), (1.2f, 8), (1.9f, 1), (2.5f, 5), (3, 10)])
        {
            tween.Elapsed = elapsed;
            Assert.Equal(expected, value, 3);
        }
        Assert.False(tween.IsRunning);
    }

    [Fact]
    public void TweenContinuesOnInactiveTargetsAndEndsWithDestroyedOnes()
    {
        var child = Thing.AddChild(new SceneObject());
        var tween = child.MoveTo(Vector3.One, 1);
        // This deactivates the parent, so the child is inactive only through its parent, and its
        // tween must still go on.
        Thing.Active = false;
        _app.Advance(.5f);
        Assert.True(tween.IsRunning && child.Position.X > 0);
        child.Destroy();
        _app.Frames();
        Assert.Equal(false, Outcome(tween));
    }

    [Fact]
    public void PausedTweenContinuesWhereItStopped()
    {
        var tween = Thing.ScaleTo(2, 1, Ease.Linear);
        _app.Advance(.5f);
        tween.Pause();
        _app.Advance(1);
        Assert.Equal(1.5f, Thing.Scale.X, 3);
        tween.Resume();
        // The second spent in the pause doesn't count: .5 + .2 seconds lead to 1.7.
        _app.Advance(.2f);
        Assert.Equal(1.7f, Thing.Scale.X, 3);
    }

    [Fact]
    public void TweenInRealTimeIgnoresTheScaleOfTheClock()
    {
        App.Clock.Scale = 0;
        var still = Thing.ScaleTo(2, .5f);
        var real = Thing.MoveTo(Vector3.One, .5f).InRealTime();
        _app.Advance(1);
        Assert.Equal((true, false), (still.IsRunning, real.IsRunning));
    }

    [Fact]
    public void OverlappingPunchesRestoreTheOriginalScale()
    {
        Thing.PunchScale(new(.5f), .7f);
        _app.Advance(.3f);
        Assert.NotEqual(1, Thing.Scale.X);
        // The first punch still has .4 seconds left, so the scale is off its resting value. The
        // second punch must not take this momentary scale for the one to restore.
        Thing.PunchScale(new(.5f), 1);
        _app.Advance(2);
        Assert.Equal(1, Thing.Scale.X);
    }

    [Fact]
    public void RestingScaleIsTheEndValueOfTheRunningTween()
    {
        Thing.Scale = Vector3.Zero;
        Thing.ScaleTo(2, .5f).After(.2f);
        // The tween is still in its delay and the scale is 0, but its end value already counts.
        Assert.Equal(2, Thing.GetRestingScale().X);
        _app.Advance(.4f);
        // The tween ends after .2 + .5 = .7 seconds, so the punch overlaps it, and the resting
        // scale is still 2.
        Thing.PunchScale(new(.5f), 1);
        _app.Advance(.1f);
        Assert.Equal(2, Thing.GetRestingScale().X);
    }

    [Fact]
    public void AFailingSetterEndsOnlyItsTween()
    {
        var bad = _owner.Animate(0, 1, 1, _ => throw new InvalidDataException());
        var good = Thing.ScaleTo(2, .1f);
        // The exception of the setter is logged, and the test app throws it as a
        // LoggedErrorException from Frames. The good tween must complete in spite of it.
        Assert.Throws<LoggedErrorException>(() => _app.Frames());
        _app.Frames(2);
        Assert.Equal((false, true), (Outcome(bad), Outcome(good)));
    }

    [Theory]
    [InlineData(PathKind.Linear)]
    [InlineData(PathKind.CatmullRom)]
    [InlineData(PathKind.CubicBezier)]
    public void PathsVisitTheirPointsInOrder(PathKind kind)
    {
        // The path sets out along x and arrives along z, so the direction of the object shows
        // whether it turns with the path.
        Vector3[] points = [new(0, 0, 0), new(1, 0, 0), new(4, 0, 0), new(4, 0, 4)];
        var passed = new List<int>();
        var thing = App.Scenes.Persistent.Add(new SceneObject());
        thing.FollowPath(points, 1, new() { Kind = kind, Forward = Vector3.UnitZ, Passed = passed.Add }, Ease.Linear);
        _app.Frames();
        Assert.True(thing.Forward.X > .9f);
        _app.Advance(1);
        Assert.Equal(points[^1], thing.WorldPosition);
        Assert.True(thing.Forward.Z > .9f);
        // The two middle points of a cubic Bézier curve only shape it. The path doesn't pass
        // through them, so they aren't reported.
        Assert.Equal(kind == PathKind.CubicBezier ? [0, 3] : [0, 1, 2, 3], passed);
    }

    [Fact]
    public void PathWithFewerThanTwoPointsEndsAtOnce()
    {
        var thing = App.Scenes.Persistent.Add(new SceneObject());
        // A single point has no path to travel, so the object is put there in the next frame,
        // whatever the ten seconds say.
        var one = thing.FollowPath([Vector3.One], 10);
        _app.Frames();
        Assert.Equal(true, Outcome(one));
        Assert.Equal(Vector3.One, thing.WorldPosition);
        var none = thing.FollowPath([], 10);
        _app.Frames();
        Assert.Equal(true, Outcome(none));
    }

    [Fact]
    public void AllEasesLeadFromStartToEnd()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            Assert.Equal((0, 1), (ease.At(0), ease.At(1)));
            // Close to both ends, an ease must be near its end values, so that nothing jumps. In
            // between it may overshoot, as OutBack does.
            Assert.InRange(ease.At(.999f), .95f, 1.05f);
            Assert.InRange(ease.At(.001f), -.05f, .05f);
        }
        Assert.True(Ease.OutBack.At(.7f) > 1);
        Assert.Equal(.5f, Ease.InOutCubic.At(.5f), 4);
    }

    [Fact]
    public void RunningTweensAllocateNoMemory()
    {
        // These tweens last 100 seconds, so they are all still running after the 50 frames, which
        // take only 5. The sequence has started again several times by then.
        for (int i = 0; i < 100; i++)
            Thing.AddChild(new SceneObject()).MoveTo(Vector3.One, 100);
        new Sequence(_owner).Append(Thing.ScaleTo(2, .5f)).Append(Thing.ScaleTo(1, .5f)).Repeat();
        _app.Frames(50);
        Assert.Equal(0, _app.LastFrame.AllocatedBytes);
    }

    /// <summary>Returns null while the tween is running, true if it has reached its end, and false if it was killed.</summary>
    bool? Outcome(Tween tween) => tween.IsRunning ? null : _app.Await(tween.Ended);

    /// <summary>
    /// Creates a tween that changes nothing and only records its start and end in _calls. It notes
    /// the end of a killed tween in the same way as that of a completed one.
    /// </summary>
    Tween Note(string name, float seconds) =>
        _owner.Animate(0, 1, seconds, _ => { }).OnStart(() => _calls.Add($"{name} starts")).OnEnd(_ => _calls.Add($"{name} ends"));

    /// <summary>
    /// Calls its action in every frame until it is destroyed.
    /// </summary>
    sealed class LateCaller : Component, ILateUpdate
    {
        public required Action Call { get; init; }

        public void LateUpdate() => Call();
    }
}
