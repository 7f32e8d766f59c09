namespace Corvane.Client.Tests;

public sealed class AnimationVariationTests : IDisposable
{
    readonly TestTime _time = new();

    public void Dispose() => _time.Dispose();

    [Fact]
    public void VariationsPlayBetweenTheLoopsOfTheMainClip()
    {
        var animator = Add(new Animator(new(
            new AnimatorState("Idle") { Next = { [AnimationVariator.Variation.Is(0)] = "Look" } },
            new AnimatorState("Look") { Next = { [AnimationVariator.Variation.Is(-1)] = "Idle" } })));
        var variator = Add(new AnimationVariator(animator));
        // The first variation follows the third loop. Each later one follows two or three more loops.
        var loops = new List<int>();
        for (int loop = 1, last = 0; loops.Count < 20; loop++)
        {
            variator.LoopMain(2, 1);
            _time.App.Frames();
            if (animator.State.Name != "Look")
                continue;
            loops.Add(loop - last);
            last = loop;
            variator.EndVariation();
            _time.App.Frames();
        }
        Assert.Equal(3, loops[0]);
        Assert.All(loops, between => Assert.InRange(between, 2, 3));
    }

    /// <summary>Animals of the same kind must not move in step. The test calls EndMain and DispatchFlag, as a handler of the animator's events must.</summary>
    [Fact]
    public void CopiesStartAtDifferentMomentsAndPlayVariations()
    {
        var graph = new AnimatorGraph(
            new AnimatorState("Idle", new Clip<Animator>(10)) { Loops = true, Next = { [AnimationVariator.Variation.Is(0)] = "Look" } },
            new AnimatorState("Look"));
        Animator[] herd = [.. Enumerable.Range(0, 9).Select(_ => Add(new Animator(graph)))];
        AnimationVariator[] variators = [.. herd.Select(animal => Add(new AnimationVariator(animal)))];
        _time.App.Frames();
        Assert.InRange(herd.Max(animal => animal.Progress) - herd.Min(animal => animal.Progress), .1f, 1);

        for (int loop = 1; loop <= 5; loop++)
        {
            Assert.Equal("Idle", herd[0].State.Name);
            variators[0].EndMain(variations: 1);
            _time.App.Frames();
        }
        Assert.Equal("Look", herd[0].State.Name);

        string heard = "";
        variators[0].DispatchFlag("moo");
        variators[0].OnFlag = flag => heard = flag;
        variators[0].DispatchFlag("step");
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
        _time.App.Advance(.2f);
        _time.Pass(6);
        Assert.Equal(2, played);
    }

    [Fact]
    public void SeveralAnimatorsAreControlledByNames()
    {
        var graph = new AnimatorGraph(
            new AnimatorState("Idle") { Next = { [new Trigger("Wave")] = "Wave", [new Flag("Happy")] = "Smile" } },
            new AnimatorState("Smile"),
            new AnimatorState("Wave", new Clip<Animator>(1) { Name = "wave" }) { Next = { [Condition.Ended] = "Idle" } });
        Animator[] people = [Add(new Animator(graph)), Add(new Animator(graph))];
        var waving = people.PlayTrigger("Wave");
        _time.App.Advance(.5f);
        Assert.False(waving.IsCompleted);
        _time.App.Advance(1);
        Assert.True(_time.App.Await(waving));
        Assert.False(_time.App.Await(people.PlayTrigger("Fly")));
        Assert.Equal((1, 0), (people.GetClipDuration("wave"), people.GetClipDuration("fly")));

        people[0].SetParameter("Happy", .5f);
        people[1].SetParameter("Happy", .51f);
        _time.App.Frames(2);
        Assert.Equal(("Idle", "Smile"), (people[0].State.Name, people[1].State.Name));
    }

    static T Add<T>(T component) where T : Component => App.Scenes.Persistent.Add(component);
}
