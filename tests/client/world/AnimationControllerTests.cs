/*
 * Checks how FBXAnimationController plays named states, reports their ends and shows the objects
 * that belong to them. The constructor builds a crane whose "work" state moves two parts at once,
 * while "done" uses only the shorter clip and "default" has none. Tests play a state, advance
 * simulated time and read the height of a part, which shows how far its clip has come.
 */
using Engine.Formats;
using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class AnimationControllerTests : IDisposable
{
    readonly TestApp _app = TestApp.Start(new() { Draws = false });
    readonly SceneObject _crane;
    readonly FBXAnimationController _controller;
    int _ends;

    public AnimationControllerTests()
    {
        // The first clip lifts the arm in two seconds, and the second one the lamp in three.
        var triangle = new MeshData([default, Vector3.UnitY, Vector3.UnitX], new Vector3[3], new Color[3], [0, 1, 2]);
        // Parts refer to each other by index: the base is 0 and has no parent, the arm is 1 and
        // the lamp is 2, both below the base. Lift uses the same numbers.
        var model = new Model("crane",
            new([new("base", -1, default, triangle, null), new("arm", 0, default, triangle, null), new("lamp", 0, default, triangle, null)],
                [Lift("lift", 2, part: 1), Lift("shine", 3, part: 2)]));
        _crane = model.Build();
        _controller = _crane.Add(
            new FBXAnimationController(new("default"), new("work", model.Clip("lift")!, model.Clip("shine")!), new("done", model.Clip("lift")!)));
        App.Scenes.Persistent.Add(_crane);
        _app.Frames();
    }

    public void Dispose() => _app.Dispose();

    [Fact]
    public void AllClipsOfAStatePlayFullyUntilTheLongestHasEnded()
    {
        _controller.Play("work", 0, () => _ends++);
        _app.Advance(1);
        // Both parts rise by 10, so after one second the arm is at 10 / 2 = 5 and the lamp at 10 /
        // 3 = 3.33.
        Assert.Equal(5, Height("arm"), .1f);
        Assert.Equal(3.33f, Height("lamp"), .1f);

        // If a state is already playing, another call changes neither its time nor its callback.
        _controller.Play("work", 0, () => _ends += 100);
        _app.Advance(1.9f);
        // The arm's clip ended at 2 seconds, but the state lasts until the lamp's clip ends at 3.
        Assert.Equal((0, 2.9), (_ends, _controller.PlayerTime), Near);
        _app.Advance(.2f);
        // At 3.1 seconds the state has ended once and started again, so its time is .1. The
        // callback runs after each round, as the next three seconds show.
        Assert.Equal((1, .1), (_ends, _controller.PlayerTime), Near);
        _app.Advance(3);
        Assert.Equal(2, _ends);

        // Unlike Play, this changes the time of a state that is already playing.
        _controller.PlayForce("work", 1.5f);
        Assert.Equal(1.5, _controller.PlayerTime);
        _controller.PauseAt(0);
        _app.Advance(1);
        Assert.Equal(0, Height("arm"));
        _controller.PlayAt(1);
        _app.Advance(.5f);
        // The clip went on from 1 second, so it is at 1.5 and the arm at 7.5.
        Assert.Equal(7.5f, Height("arm"), .1f);
        Assert.Equal(2, _ends);

        _controller.Play("unheard of");
        _app.Advance(1);
        // An unknown state resets the time but leaves the arm where it was.
        Assert.Equal((0, 7.5), (_controller.PlayerTime, (double)Height("arm")), Near);
        _controller.Play("done");
        _app.Advance(.5f);
        Assert.Equal(2.5f, Height("arm"), .1f);
        Assert.Equal(["default", "work", "done"], _controller.StateNames);
    }

    public static TheoryData<string, Action<FBXAnimationController>> Interruptions => new()
    {
        { "done", _ => { } },
        { "unheard of", _ => { } },
        { "default", _ => { } },
        { "work", controller => controller.Play("done") },
        { "work", controller => controller.Object.Active = false },
        { "work", controller => controller.Object.Destroy() },
    };

    /// <summary>Code that waits for a state must always continue, even if the state doesn't exist or the model is destroyed.</summary>
    /// <param name="state">The name of the state to play.</param>
    /// <param name="interrupt">Interrupts the state, or does nothing.</param>
    [Theory, MemberData(nameof(Interruptions))]
    public void WaitForAStateAlwaysEnds(string state, Action<FBXAnimationController> interrupt)
    {
        _controller.Play("done");
        var waiting = _controller.PlayAsync(state).ToTask();
        interrupt(_controller);
        // The limit is shorter than the 3 seconds of "work", so its rows pass only if the
        // interruption ends the wait. "done" needs 2 seconds and can end by itself.
        _app.Await(waiting, limit: 2.5f);
    }

    [Fact]
    public void WaitForAHiddenModelEndsImmediately()
    {
        _crane.Active = false;
        // The wait ends at once, but the request isn't lost: "work" plays as soon as the crane is
        // active again.
        Assert.True(_controller.PlayAsync("work").IsCompleted);
        _crane.Active = true;
        _app.Advance(1);
        Assert.Equal(5, Height("arm"), .1f);
    }

    [Fact]
    public void EachStateShowsItsOwnObject()
    {
        var (tent, house) = (new SceneObject("tent") { Active = false }, new SceneObject("house") { Active = false });
        var site = new SceneObject("site") { Children = [tent, house] };
        // The first two states own existing children, "feast" creates its object when needed, and
        // "leave" has none.
        FBXState[] states = [new("build") { root = tent }, new("live") { root = house }, new("feast") { original = () => new("stall") }, new("leave")];
        var controller = site.Add(new FBXAnimationController(states) { state = 0 });
        App.Scenes.Persistent.Add(site);
        Assert.Equal("tent", Shown());
        controller.Play("live");
        Assert.Equal("house", Shown());
        controller.Play("feast");
        Assert.Equal("stall", Shown());
        controller.Play("leave");
        _app.Frames();
        Assert.Equal("", Shown());
        // The tent and the house remain as hidden children, but the created stall is gone.
        Assert.Equal(2, site.Children.Count);

        // Joining the names of all active children makes a test fail if two objects are visible at
        // once.
        string Shown() => string.Join(' ', site.Children.Where(part => part.Active).Select(part => part.Name));
    }

    float Height(string part) => _crane.Find($"base/{part}")!.Position.Y;

    /// <summary>
    /// Time advances in frames, so times may differ by less than .1, while the number of ends must
    /// match exactly.
    /// </summary>
    static bool Near((int, double) a, (int, double) b) => a.Item1 == b.Item1 && Math.Abs(a.Item2 - b.Item2) < .1;

    static bool Near((double, double) a, (double, double) b) => Math.Abs(a.Item1 - b.Item1) < .1 && Math.Abs(a.Item2 - b.Item2) < .1;

    /// <summary>
    /// The part moves evenly from its rest pose to 10 units above it, so its height shows the
    /// clip's progress.
    /// </summary>
    static ModelMovement Lift(string name, float seconds, int part) =>
        new(name, seconds, true, [new(part, [PartPose.Rest, PartPose.Rest with { Shift = new(0, 10, 0) }])], []);
}
