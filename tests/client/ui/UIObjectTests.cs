/*
 * Checks how a UIObject switches the panels of its states when new states are requested before the
 * last change is done. Add builds a Thing with the states "sign", "lamp" and "dark", and Shown
 * reads which panels are active. The panel _both belongs to "sign" and "lamp", so it must be
 * active in either state.
 */
using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class UIObjectTests : IDisposable
{
    readonly TestApp _app = TestApp.Start(new() { Draws = false });
    readonly Panel _sign = new(), _both = new(), _lamp = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void OnlyTheLastRequestedStateFollowsARunningTransition()
    {
        var shown = new List<string>();
        // The clip keeps the transition to "sign" running while the next states are requested.
        var thing = Add(new Controller(shown), new Clip<Thing>(1));
        Assert.Equal((false, false, false), Shown);

        thing.state = "sign";
        Assert.Equal((true, true, false), Shown);
        thing.state = "dark";
        thing.state = "lamp";
        thing.state = "lamp";
        Assert.Equal((true, true, false), Shown);
        _app.Until(() => !thing.transitionInProgress);
        Assert.Equal((false, true, true), Shown);
        // "dark" has the same controller as "sign", so entering it would have added another entry.
        // It was replaced by "lamp" before its turn came.
        Assert.Equal(["sign", "sign ends"], shown);
    }

    [Fact]
    public void NextStateFollowsAfterAFailure()
    {
        var thing = Add(new BrokenController(), null);
        thing.state = "sign";
        thing.state = "lamp";
        // The exception doesn't come out of the state setter. It is logged, and the test app
        // throws it as a LoggedErrorException when frames run.
        Assert.Contains("broken", Assert.Throws<LoggedErrorException>(() => _app.Frames()).Message);
        Assert.Equal((false, true, true), Shown);
    }

    (bool Sign, bool Both, bool Lamp) Shown => (_sign.Object.Active, _both.Object.Active, _lamp.Object.Active);

    Thing Add(ObjectStateController controller, Clip? movement) => App.Scenes.Create("Test").Add(new Thing
    {
        visual = new(
        [
            new() { key = "sign", enableObjects = [_sign, _both], stateController = controller, defaultAnimation = new() { animation = movement } },
            new() { key = "lamp", enableObjects = [_lamp, _both] },
            new() { key = "dark", stateController = controller },
        ], []),
        Children = [_sign, _both, _lamp, controller],
    });

    sealed class Thing : UIObject;

    sealed class Controller(List<string> shown) : ObjectStateController<Thing>
    {
        public override void Activate(Thing? parent) => shown.Add(parent!.state!);

        public override void Deactivate() => shown.Add("sign ends");
    }

    sealed class BrokenController : ObjectStateController
    {
        public override void Activate(UIObject parent) => throw new InvalidOperationException("broken");
    }
}
