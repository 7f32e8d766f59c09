using Engine.Formats;
using Engine.Testing;

namespace Engine.Tests;

public sealed class AnimatorTests : IDisposable
{
    static readonly Trigger Open = new("Open"), Shake = new("Shake"), Unused = new("Unused");
    static readonly Flag Locked = new("locked");
    static readonly Number Level = new("level");

    static readonly Clip<Door> Opening =
        new(1, (door, t) => door.Width = t) { Events = [(1, door => door.Call("opened")), (.25f, door => door.Call("creaks"))] };
    static readonly Clip<Door> Turning = new(.5f) { Events = [(0, door => door.Call("turns"))] };

    static readonly AnimatorGraph Graph = new(
        new("Closed") { Next = { [Open & !Locked] = "Open", [Level > 2] = "Broken" } },
        new("Open", Opening) { Next = { [Condition.Ended] = "Turning" } },
        new("Turning", Turning) { Loops = true, Next = { [Locked & Condition.Ended] = "Closed" } },
        new("Broken"),
        new("Shaking", Turning) { Tag = "Shake" })
    {
        Anywhere = { [Shake] = "Shaking" },
    };

    readonly TestApp _app = TestApp.Start(new() { Draws = false, FrameTime = .1f });
    readonly Animator _animator = new(Graph);
    readonly Door _door = new();

    public AnimatorTests() => App.Scenes.Persistent.Add(new SceneObject { Children = [new SceneObject { Components = [_door, _animator] }] });

    public void Dispose() => _app.Dispose();

    string State => _animator.State.Name;

    [Theory]
    [InlineData("seen")]
    [InlineData("hidden")]
    [InlineData("asleep")]
    [InlineData("skipped")]
    public void ClipEventsArriveInOrderEvenIfHiddenOrSkipped(string how)
    {
        var played = _animator.PlayAsync(Open);
        if (how == "hidden")
            _door.Object.Parent!.Active = false;
        if (how == "asleep")
            _door.Object.Active = false;
        _app.Frames();
        if (how == "skipped")
        {
            _animator.Progress = 1;
            Assert.Equal(["creaks", "opened"], _door.Calls);
        }
        else
            _app.Advance(.8f);
        Assert.False(played.IsCompleted);
        _app.Frames();
        Assert.True(_app.Await(played));
        Assert.Equal("Turning", State);
        Assert.Equal(["creaks", "opened", "turns"], _door.Calls);
        _app.Advance(1);
        Assert.Equal(["creaks", "opened", "turns", "turns", "turns"], _door.Calls);
        Assert.Equal(1, _door.Width);
    }

    [Fact]
    public void InputsTriggerTheTransitionsBetweenStates()
    {
        _animator.Set(Locked, true);
        _animator.Fire(Open);
        _app.Frames();
        Assert.Equal("Closed", State);

        // The trigger has remained set, so the door opens as soon as it is unlocked.
        _animator.Set(Locked, false);
        _app.Frames();
        Assert.Equal("Open", State);
        _app.Advance(1.2f);
        Assert.Equal("Turning", State);

        // The door is locked in the middle of a repeating clip. It closes only at the end of this clip.
        _animator.Set(Locked, true);
        _app.Frames();
        Assert.Equal("Turning", State);
        _app.Advance(.5f);
        Assert.Equal("Closed", State);

        Assert.True(_animator.Set("level", 3));
        Assert.False(_animator.Set("nothing"));
        _app.Frames();
        Assert.Equal("Broken", State);
    }

    [Fact]
    public void AwaitedAnimationEndsInEveryCase()
    {
        var outcomes = new Dictionary<string, bool>();
        Note("no such input", _animator.PlayAsync(Unused));
        Note("replaced", _animator.PlayAsync(Open));
        Note("played", _animator.PlayAsync(Shake));
        _app.Advance(1);
        Note("again", _animator.PlayAsync(Shake));
        _app.Advance(1);
        Note("left", _animator.PlayAsync(Shake));
        _app.Frames();
        _animator.Play("Closed");
        Note("disabled", _animator.PlayAsync(Open));
        _app.Frames();
        _animator.Enabled = false;
        _app.Frames();
        _animator.Enabled = true;
        _app.Frames();
        Note("destroyed", _animator.PlayAsync(Shake));
        _door.DestroyObject();
        _app.Frames();

        Assert.Equal(
            "no such input False, replaced False, played True, again True, left True, disabled False, destroyed False",
            string.Join(", ", outcomes.Select(outcome => $"{outcome.Key} {outcome.Value}")));

        async void Note(string name, Task<bool> task) => outcomes[name] = await task;
    }

    [Fact]
    public void StateThatIsLeftAtOnceCountsAsPlayed()
    {
        var graph = new AnimatorGraph(
            new AnimatorState("Rest") { Next = { [Open] = "Open" } },
            new AnimatorState("Open") { Next = { [!Locked] = "Rest" } });
        var animator = App.Scenes.Persistent.Add(new Animator(graph));
        var played = animator.PlayAsync(Open);
        _app.Frames();
        Assert.Equal("Rest", animator.State.Name);
        Assert.True(_app.Await(played));
    }

    [Fact]
    public void TriggerFiredOnADetachedAnimatorTakesEffectInTheScene()
    {
        _app.Advance(5);
        var animator = new Animator(Graph);
        var door = new Door { With = [animator] };
        animator.Fire(Open);
        App.Scenes.Persistent.Add(door);
        _app.Frames();
        Assert.Equal("Open", animator.State.Name);
        Assert.Equal(.1f, animator.Progress, 2);
    }

    [Fact]
    public void DisabledAnimatorPausesAndSpeedChangesItsTime()
    {
        _animator.Play("Open");
        _app.Advance(.2f);
        _animator.Enabled = false;
        _app.Advance(1);
        _animator.Enabled = true;
        Assert.Equal(.2f, _animator.Progress, 2);
        _animator.Speed = 2;
        _app.Advance(.2f);
        Assert.Equal(.6f, _animator.Progress, 2);
        Assert.Equal(.6f, _door.Width, 2);

        // The clip's end comes earlier, too.
        _animator.Speed = 8;
        _app.Frames();
        Assert.Equal("Turning", State);
    }

    [Fact]
    public void AnimatorGraphWithAnUnknownStateThrows()
    {
        Assert.Throws<ArgumentException>(() => new AnimatorGraph(new AnimatorState("A") { Next = { [Open] = "B" } }));
        Assert.Throws<ArgumentException>(() => new AnimatorGraph(new AnimatorState("A")) { Anywhere = { [Open] = "B" } });
    }

    [Fact]
    public void ModelClipsMovePartsAndBlend()
    {
        var triangle = new MeshData([default, Vector3.UnitY, Vector3.UnitX], [default, default, default], [default, default, default], [0, 1, 2]);
        var lift = new ModelMovement("lift", 1, false, [Track(1, Vector3.Zero, new(0, 2, 0))], [(.5f, "halfway")]);
        var side = new ModelMovement("side", 1, true, [Track(1, new(4, 0, 0), new(4, 0, 0))], []);
        var model = new Model("crane", new([new("base", -1, default, triangle, null), new("arm", 0, new(0, 1, 0), triangle, null)], [lift, side]));
        var built = App.Scenes.Persistent.Add(model.Build());
        var arm = built.Find("base/arm")!;
        var events = new List<string>();
        var graph = new AnimatorGraph(
            new("Lift", model.Clip("lift")) { Next = { [Condition.Ended] = "Side" } },
            new("Side", model.Clip("side")) { Loops = true, Blend = 1 });
        var animator = built.Add(new Animator(graph) { Event = events.Add });

        _app.Advance(.5f);
        Assert.Equal(2, arm.Position.Y, 2);
        Assert.Equal(["halfway"], events);
        _app.Advance(1);
        // The animator is halfway through the blend from the first clip to the second.
        Assert.Equal(2, arm.Position.X, 1);
        Assert.Equal(2, arm.Position.Y, 1);
        _app.Advance(1);
        Assert.Equal(new(4, 1, 0), arm.Position);

        animator.Enabled = false;
        var player = built.Add(new ClipPlayer());
        player.Add(model.Clip("side")!, weight: 1);
        player.Add(model.Clip("lift")!, weight: 3, loops: false).Time = 1;
        _app.Frames();
        Assert.Equal(new(1, 2.5f, 0), arm.Position);

        static PartTrack Track(int part, Vector3 from, Vector3 to) =>
            new(part, [PartPose.Rest with { Shift = from }, PartPose.Rest with { Shift = to }]);
    }

    [Fact]
    public void ClipEndsAndEventsArriveWhileTheObjectIsInactive()
    {
        int ends = 0;
        var player = _door.Object.Add(new ClipPlayer());
        player.Add(Turning).Ended = () => ends++;
        player.Add(Opening, loops: false).Ended = () => ends += 100;
        _app.Frames();
        _door.Object.Active = false;
        _app.Advance(2);
        Assert.Equal(104, ends);
        Assert.Equal(["turns", "creaks", "turns", "turns", "opened", "turns"], _door.Calls.Take(6));
    }

    [Fact]
    public void RunningAnimatorAllocatesNoMemory()
    {
        _animator.Fire(Open);
        _app.Frames(50);
        Assert.Equal(0, _app.LastFrame.AllocatedBytes);
    }

    sealed class Door : Component
    {
        public List<string> Calls { get; } = [];
        public float Width { get; set; }

        public void Call(string name) => Calls.Add(name);
    }
}
