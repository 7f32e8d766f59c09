namespace Corvane.Client.Tests;

/// <summary>Tests that animations of the same kind differ from each other.</summary>
/// <remarks>The tests call the methods of <see cref="AnimationVariator"/> that a handler of the animator's events must call.</remarks>
public sealed class AnimationVariationTests : IDisposable
{
    readonly TestTime _time = new();

    /// <summary>An animation that switches between its main clip, Idle, and the variation Look.</summary>
    readonly AnimatorGraph _idling = new(
        new AnimatorState("Idle", new Clip<Animator>(10)) { Loops = true, Next = { [AnimationVariator.Variation.Is(0)] = "Look" } },
        new AnimatorState("Look") { Next = { [AnimationVariator.Variation.Is(-1)] = "Idle" } });

    public void Dispose() => _time.Dispose();

    [Fact]
    public void VariationsPlayBetweenTheLoopsOfTheMainClip()
    {
        var animator = Add(new Animator(_idling));
        var variator = Add(new AnimationVariator(animator));
        var loopsBeforeVariations = new List<int>();
        for (int loop = 1; loop <= 60; loop++)
        {
            variator.LoopMain(loopCount: 2, variations: 1);
            _time.App.Frames();
            if (animator.State.Name != "Look")
                continue;
            loopsBeforeVariations.Add(loop);
            variator.EndVariation();
            _time.App.Frames();
        }
        Assert.Equal(3, loopsBeforeVariations[0]);
        // After the first variation, another one follows every second or third loop.
        Assert.InRange(loopsBeforeVariations.Count, 20, 29);
        var loopsBetween = loopsBeforeVariations.Zip(loopsBeforeVariations.Skip(1), (last, next) => next - last);
        Assert.All(loopsBetween, loops => Assert.InRange(loops, 2, 3));
    }

    [Fact]
    public void CopiesStartAtDifferentMoments()
    {
        Animator[] herd = [.. Enumerable.Range(0, 9).Select(_ => Add(new Animator(_idling)))];
        foreach (var animal in herd)
            Add(new AnimationVariator(animal));
        _time.App.Frames();
        float[] progress = [.. herd.Select(animal => animal.Progress)];
        Assert.InRange(progress.Max() - progress.Min(), .1f, 1);
    }

    [Fact]
    public void FifthLoopIsFollowedByAVariation()
    {
        var animator = Add(new Animator(_idling));
        var variator = Add(new AnimationVariator(animator));
        _time.App.Frames();
        for (int loop = 1; loop <= 5; loop++)
        {
            Assert.Equal("Idle", animator.State.Name);
            variator.EndMain(variations: 1);
            _time.App.Frames();
        }
        Assert.Equal("Look", animator.State.Name);
    }

    [Fact]
    public void FlagsArePassedOnToTheirHandler()
    {
        var variator = Add(new AnimationVariator(Add(new Animator(_idling))));
        string heard = "";
        // Without a handler, a flag has no effect.
        variator.DispatchFlag("moo");
        variator.OnFlag = flag => heard = flag;
        variator.DispatchFlag("step");
        Assert.Equal("step", heard);
    }

    [Fact]
    public void ClipPlaysAgainAfterAPause()
    {
        int played = 0;
        Add(new AnimationRandomDelay
        {
            targetAnimation = new Clip<AnimationRandomDelay>(.1f) { Events = [(0, _ => played++)] },
            minSeconds = 3,
            maxSeconds = 5
        });
        _time.Pass(2);
        Assert.Equal(0, played);
        _time.Pass(4);
        Assert.Equal(1, played);
        // The next pause begins when the clip has ended.
        _time.App.Advance(.2f);
        _time.Pass(6);
        Assert.Equal(2, played);
    }

    static T Add<T>(T component) where T : Component => App.Scenes.Persistent.Add(component);
}
