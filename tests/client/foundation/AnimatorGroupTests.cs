/*
 * Puts two animators with the same graph on the persistent scene and controls them through the
 * array that holds both. The tests start a trigger, look up a clip's length and set a parameter,
 * then let time or frames pass before they read the result.
 */
namespace Corvane.Client.Tests;

/// <summary>Tests the methods that control several animators at once, and that find states, clips and parameters by their names.</summary>
public sealed class AnimatorGroupTests : IDisposable
{
    readonly TestTime _time = new();
    readonly Animator[] _people;

    public AnimatorGroupTests()
    {
        // Only Wave returns to Idle, when its clip of one second has ended. Smile has no way out,
        // so a raised Happy stays visible.
        var graph = new AnimatorGraph(
            new AnimatorState("Idle") { Next = { [new Trigger("Wave")] = "Wave", [new Flag("Happy")] = "Smile" } },
            new AnimatorState("Smile"),
            new AnimatorState("Wave", new Clip<Animator>(1) { Name = "wave" }) { Next = { [Condition.Ended] = "Idle" } });
        _people = [App.Scenes.Persistent.Add(new Animator(graph)), App.Scenes.Persistent.Add(new Animator(graph))];
    }

    public void Dispose() => _time.Dispose();

    [Fact]
    public void TriggerCanBeAwaitedUntilItsClipHasEnded()
    {
        var waving = _people.PlayTrigger("Wave");
        _time.App.Advance(.5f);
        Assert.False(waving.IsCompleted);
        _time.App.Advance(1);
        Assert.True(_time.App.Await(waving));
        // The graph has no trigger Fly, so the result is false instead of an endless wait.
        Assert.False(_time.App.Await(_people.PlayTrigger("Fly")));
    }

    [Fact]
    public void UnknownClipHasNoDuration()
    {
        Assert.Equal(1, _people.GetClipDuration("wave"));
        Assert.Equal(0, _people.GetClipDuration("fly"));
    }

    [Fact]
    public void NumberAboveOneHalfSwitchesAFlagOn()
    {
        // Exactly .5 still counts as off.
        _people[0].SetParameter("Happy", .5f);
        _people[1].SetParameter("Happy", .51f);
        _time.App.Frames(2);
        Assert.Equal("Idle", _people[0].State.Name);
        Assert.Equal("Smile", _people[1].State.Name);
    }
}
