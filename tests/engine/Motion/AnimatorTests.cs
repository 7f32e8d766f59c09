using Engine.Formats;
using Engine.Testing;

namespace Engine.Tests;

/// <summary>Tests how an animator switches between the states of a door, and how it raises the events of their clips.</summary>
public sealed class AnimatorTests : IDisposable
{
    static readonly Trigger Open = new("Open"), Shake = new("Shake"), Unused = new("Unused");
    static readonly Flag Locked = new("locked");
    static readonly Number Level = new("level");

    /// <summary>A clip of one second, which makes the door wider. Its events are listed in the wrong order, because the clip must sort them.</summary>
    static readonly Clip<Door> Opening =
        new(1, (door, t) => door.Width = t) { Events = [(1, door => door.Call("opened")), (.25f, door => door.Call("creaks"))] };

    /// <summary>A clip of half a second, with an event at its beginning.</summary>
    static readonly Clip<Door> Turning = new(.5f) { Events = [(0, door => door.Call("turns"))] };

    /// <summary>The states of the door. An unlocked door opens, and then keeps turning until it is locked. At a high level, a closed door breaks.</summary>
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
    [InlineData(true, true), InlineData(false, true), InlineData(true, false)]
    public void ClipEventsArriveInOrderEvenIfTheDoorIsHidden(bool isParentActive, bool isDoorActive)
    {
        var opening = _animator.PlayAsync(Open);
        _door.Object.Parent!.Active = isParentActive;
        _door.Object.Active = isDoorActive;
        _app.Advance(.9f);
        AssertOpeningEnds(opening);
    }

    [Fact]
    public void ClipEventsArriveInOrderEvenIfTheyAreSkipped()
    {
        var opening = _animator.PlayAsync(Open);
        _app.Frames();
        _animator.Progress = 1;
        Assert.Equal(["creaks", "opened"], _door.Calls);
        AssertOpeningEnds(opening);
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
    public void AwaitedAnimationReturnsTrueWhenItsStateEndsOrIsLeft()
    {
        for (int i = 0; i < 2; i++)
        {
            var shaking = _animator.PlayAsync(Shake);
            _app.Advance(1);
            Assert.True(GetResult(shaking));
        }
        var interrupted = _animator.PlayAsync(Shake);
        _app.Frames();
        _animator.Play("Closed");
        Assert.True(GetResult(interrupted));
    }

    [Fact]
    public void AwaitedAnimationReturnsFalseIfItCantStart()
    {
        Assert.False(GetResult(_animator.PlayAsync(Unused)));

        var replaced = _animator.PlayAsync(Open);
        var shaking = _animator.PlayAsync(Shake);
        Assert.False(GetResult(replaced));
        _app.Advance(1);
        Assert.True(GetResult(shaking));
    }

    [Fact]
    public void AwaitedAnimationReturnsFalseIfItsAnimatorStops()
    {
        var opening = _animator.PlayAsync(Open);
        _app.Frames();
        _animator.Enabled = false;
        _app.Frames();
        Assert.False(GetResult(opening));

        _animator.Enabled = true;
        _app.Frames();
        var shaking = _animator.PlayAsync(Shake);
        _door.DestroyObject();
        _app.Frames();
        Assert.False(GetResult(shaking));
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
        var model = CreateCrane();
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
        // The arm has moved a quarter of the way to the side, and up by three quarters of the lift.
        Assert.Equal(new(1, 2.5f, 0), arm.Position);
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

    /// <summary>Checks that the door is open after the next frame, and that it then turns every half second.</summary>
    void AssertOpeningEnds(Task<bool> opening)
    {
        Assert.False(opening.IsCompleted);
        _app.Frames();
        Assert.True(_app.Await(opening));
        Assert.Equal("Turning", State);
        Assert.Equal(["creaks", "opened", "turns"], _door.Calls);
        _app.Advance(1);
        Assert.Equal(["creaks", "opened", "turns", "turns", "turns"], _door.Calls);
        Assert.Equal(1, _door.Width);
    }

    /// <summary>Returns the result of an awaited animation, or null if it is still running.</summary>
    static bool? GetResult(Task<bool> animation) => animation.IsCompleted ? animation.GetAwaiter().GetResult() : null;

    /// <summary>Creates a crane whose arm rests one unit above its base. One clip lifts the arm by 2 units, another holds it 4 units to the side.</summary>
    static Model CreateCrane()
    {
        var triangle = new MeshData(
            Positions: [default, Vector3.UnitY, Vector3.UnitX],
            Normals: [default, default, default],
            Colors: [default, default, default],
            Triangles: [0, 1, 2]);
        ModelPart[] parts =
        [
            new("base", Parent: -1, Position: default, triangle, FarMesh: null),
            new("arm", Parent: 0, Position: new(0, 1, 0), triangle, FarMesh: null),
        ];
        return new("crane", new(parts,
        [
            new("lift", Seconds: 1, Loops: false, [MoveArm(from: default, to: new(0, 2, 0))], Events: [(At: .5f, "halfway")]),
            new("side", Seconds: 1, Loops: true, [MoveArm(from: new(4, 0, 0), to: new(4, 0, 0))], Events: []),
        ]));

        static PartTrack MoveArm(Vector3 from, Vector3 to) =>
            new(Part: 1, [PartPose.Rest with { Shift = from }, PartPose.Rest with { Shift = to }]);
    }

    /// <summary>Records the events of the clips that animate it.</summary>
    sealed class Door : Component
    {
        public List<string> Calls { get; } = [];
        public float Width { get; set; }

        public void Call(string name) => Calls.Add(name);
    }
}
