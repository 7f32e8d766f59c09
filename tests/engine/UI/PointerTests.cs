/*
 * Checks which object receives a press, click or drag, in which order the events come, and when
 * they are held back. Small components at the end of the class take the events, and several of
 * them add lines such as "button down" to the list _told, which the tests compare with the
 * expected order. The window is 800 x 600, so Middle is its centre, where a component lies unless
 * it is given another place. A TestApp moves and clicks the pointer; only the test of very fast
 * clicks sends raw button events.
 */
using Engine.Testing;

namespace Engine.Tests.UI;

public sealed class PointerTests : IDisposable
{
    static readonly Vector2 Middle = new(400, 300);

    readonly TestApp _app = TestApp.Start(new() { WindowSize = new(800, 600), Draws = false });
    /// <summary>
    /// xUnit creates a new instance of the class for each test, so the list starts empty every
    /// time.
    /// </summary>
    readonly List<string> _told = [];

    public void Dispose() => _app.Dispose();

    [Fact]
    public void TwentyFastClicksAreTwentyClicks()
    {
        int clicks = 0;
        var button = new Button { With = [new TouchArea()], Rect = { Size = new(100) }, Clicked = () => clicks++ };
        _app.Add(new Canvas { Children = [button] });
        _app.Frames();
        using var player = new PlayerInput(App.Window);
        // Even numbers press and odd ones release, which makes 20 clicks. No frame runs in
        // between, so all 40 events wait for the same one.
        for (int i = 0; i < 40; i++)
            player.Button(Middle, MouseButton.Left, down: i % 2 == 0);
        _app.Frames();
        Assert.Equal(20, clicks);
    }

    /// <summary>With three clicks per second, every other click comes too soon and is ignored.</summary>
    [Fact]
    public void ButtonWithoutDoubleClicksIgnoresEveryOtherFastClick()
    {
        int clicks = 0;
        _app.Add(new Canvas
        {
            Children = [new Button { IgnoresDoubleClicks = true, With = [new TouchArea()], Rect = { Size = new(100) }, Clicked = () => clicks++ }]
        });
        _app.Frames();
        // The clicks are .3 seconds apart, so the first, third, fifth, seventh and ninth count.
        for (int i = 0; i < 10; i++)
        {
            _app.Click(Middle);
            _app.Advance(.3f);
        }
        Assert.Equal(5, clicks);
    }

    /// <summary>If the player quickly clicks two buttons in turn, all clicks count, because no button is clicked twice in a row.</summary>
    [Fact]
    public void ClickAfterAClickOnAnotherButtonIsNoDoubleClick()
    {
        int chosen = 0, removed = 0;
        Button next = new() { With = [new TouchArea()], Rect = { Size = new(100), Position = new(-200, 0) }, Clicked = () => chosen++ };
        Button remove = new() { IgnoresDoubleClicks = true, With = [new TouchArea()], Rect = { Size = new(100) }, Clicked = () => removed++ };
        _app.Add(new Canvas { Children = [next, remove] });
        _app.Frames();
        // No pause is added between the clicks. The button that ignores double clicks accepts all
        // five of its own only because a click on the other one comes in between.
        for (int i = 0; i < 5; i++)
        {
            _app.Click(Middle);
            _app.Click(Middle - new Vector2(200, 0));
        }
        Assert.Equal((5, 5), (chosen, removed));
    }

    [Theory]
    [InlineData(MouseButton.Right), InlineData(MouseButton.Middle)]
    public void ButtonReactsOnlyToTheLeftMouseButton(MouseButton other)
    {
        int clicks = 0;
        _app.Add(new Canvas
        {
            Children = [new Button { IgnoresDoubleClicks = true, With = [new TouchArea()], Rect = { Size = new(100) }, Clicked = () => clicks++ }]
        });
        _app.Frames();
        // The whole press and release happens over the button, so only the choice of mouse button
        // can keep the click away.
        _app.Press(Middle, other);
        _app.Release(other);
        Assert.Equal(0, clicks);
        // The ignored click doesn't turn the next one into a double click.
        _app.Click(Middle);
        Assert.Equal(1, clicks);
    }

    /// <summary>The player clicks four times. The first click closes a window, the next ones hit a button behind it, which ignores quick clicks.</summary>
    /// <param name="pause">The time between the clicks, in seconds.</param>
    /// <param name="boughtAtLast">The number of clicks that the button has accepted in the end.</param>
    [Theory]
    [InlineData(.1f, 0), InlineData(.2f, 0), InlineData(.4f, 1)]
    public void QuickClicksAreIgnoredByAButtonBehindAClosedWindow(float pause, int boughtAtLast)
    {
        int bought = 0;
        // The window comes after the button in the list of children and therefore lies in front of
        // it. Its first click hides it, and the next three reach the button.
        var window = new Button { With = [new TouchArea()], Rect = { Size = new(100) } };
        window.Clicked = () => window.Object.Active = false;
        _app.Add(new Canvas
        {
            Children = [new Button { IgnoresDoubleClicks = true, With = [new TouchArea()], Rect = { Size = new(100) }, Clicked = () => bought++ }, window]
        });
        _app.Frames();
        for (int i = 0; i < 4; i++)
        {
            // Checked before each click. With a pause of .4, the count is still 0 before the third
            // click and 1 before the fourth, so the third is accepted and the fourth is ignored
            // again.
            Assert.Equal(i < 3 ? 0 : boughtAtLast, bought);
            _app.Click(Middle);
            _app.Advance(pause);
        }
        Assert.Equal((false, boughtAtLast), (window.Object.Active, bought));
        // After this longer pause the button accepts a click in all three cases, so quick clicks
        // don't block it for good.
        _app.Advance(.5f);
        _app.Click(Middle);
        Assert.Equal(boughtAtLast + 1, bought);
    }

    [Fact]
    public void FilterThatIgnoresClicksStillAllowsDrags()
    {
        var filter = new NoClicks();
        var button = new Button { With = [new TouchArea(), new Listener("button", _told)], Rect = { Size = new(100) } };
        // The filter sits on the list, above the button, and still applies to clicks on the
        // button.
        _app.Add(new Canvas { Children = [new Dragged("list", _told) { With = [filter], Children = [button] }] });
        _app.Click(Middle);
        Assert.Empty(_told);
        Assert.Equal(1, filter.Ignored);
        _app.Press(Middle);
        // The button is held down here, but an ignored press leaves it hovered instead of pressed.
        Assert.Equal(ControlState.Hovered, button.State);
        _app.MoveTo(Middle + new Vector2(40, 0));
        _app.Release();
        Assert.Equal(["list begins", "list moves", "list ends"], _told);
        filter.TakesClicks = true;
        _app.Click(Middle);
        // The first three entries come from the drag, so only what follows them belongs to this
        // click.
        Assert.Equal(["button down", "button up", "button click"], _told[3..]);
    }

    [Fact]
    public void ReasonForAnIgnoredPressIsKeptUntilTheNextPress()
    {
        var filter = new NoClicks();
        // The button refuses clicks for two reasons at once. The filter's reason is reported
        // first, and the disabled state only once the filter lets clicks through.
        var button = new Button { Interactable = false, With = [new TouchArea(), filter], Rect = { Size = new(100) } };
        _app.Add(new Canvas { Children = [button] });
        _app.Click(Middle);
        Assert.Contains(nameof(NoClicks), App.Pointers.IgnoredPress);
        filter.TakesClicks = true;
        _app.Click(Middle);
        Assert.Contains("disabled", App.Pointers.IgnoredPress);
        button.Interactable = true;
        _app.Click(Middle);
        // A press that is accepted clears the reason.
        Assert.Null(App.Pointers.IgnoredPress);
    }

    [Fact]
    public void DurationOfEachPressIsRightInASlowFrame()
    {
        var clicks = new List<(int Count, double Time)>();
        _app.Add(new Canvas { Children = [new Timed(clicks) { With = [new TouchArea()], Rect = { Size = new(100) } }] });
        _app.Frames();
        // All presses happen inside one stalled frame, so their times have to come from the events
        // and not from the frame.
        _app.Stall(() =>
        {
            foreach (float pause in (float[])[.1f, .5f, .1f])
            {
                _app.Press(Middle);
                _app.Advance(.1f);
                _app.Release();
                _app.Advance(pause);
            }
            _app.Click(Middle);
        });
        // The second press follows after .1 seconds and counts as a double click. The third
        // follows after .5 and starts again at 1, and the last one is quick again.
        Assert.Equal([1, 2, 1, 2], clicks.Select(click => click.Count));
        // Only the first three clicks are held for a set time of .1 seconds. The last one comes
        // from Click, so it is left out.
        Assert.All(clicks[..3], click => Assert.Equal(.1, click.Time, .03));
    }

    /// <summary>From front to back, the order is: canvases on the screen, canvases that a camera draws, colliders.</summary>
    [Fact]
    public void FrontmostObjectReceivesThePress()
    {
        // The collider is nearer to this camera than the canvases in the world, with its front at
        // -6 against -2 and 0. It still comes last, so the kind of object counts before the
        // distance.
        _app.Add(new Camera { TouchableLayers = LayerMask.All, Object = { Position = new(0, 0, -10) } });
        string[] frontToBack =
        [
            "screen, higher order", "screen", "later on the same canvas", "earlier on the same canvas", "camera canvas", "near in the world",
            "far in the world", "collider"
        ];
        // The names are deliberately out of step with the array above: of two children on one
        // canvas the later one lies in front, so index 3 comes before index 2.
        SceneObject[] things =
        [
            _app.Add(new Canvas { SortingOrder = 2, Children = [Target(frontToBack[0])] }),
            _app.Add(new Canvas { SortingOrder = 1, Children = [Target(frontToBack[1])] }),
            _app.Add(new Canvas { Children = [Target(frontToBack[3]), Target(frontToBack[2])] }),
            _app.Add(new Canvas { Space = CanvasSpace.Camera, SortingOrder = 1, Children = [Target(frontToBack[4])] }),
            _app.Add(new Canvas { Space = CanvasSpace.World, Children = [Target(frontToBack[6])] }),
            _app.Add(new Canvas { Space = CanvasSpace.World, Children = [Target(frontToBack[5])], Object = { Position = new(0, 0, -2) } }),
            _app.Add(new Listener(frontToBack[7], _told) { With = [new BoxCollider { Box = new(new(-1), new(1)) }], Object = { Position = new(0, 0, -5) } }),
        ];
        _app.Frames();
        // Each round expects only the frontmost object to be told, then destroys it so that the
        // next round reaches the one behind it.
        foreach (string name in frontToBack)
        {
            _told.Clear();
            _app.Click(Middle);
            _app.Frames();
            Assert.Equal([$"{name} down", $"{name} up", $"{name} click"], _told);
            foreach (var thing in things)
                Find(thing, name).DestroyObject();
            _app.Frames();
        }
    }

    /// <summary>
    /// Each text selects a case of the switch in the test below, so a new way needs an entry in
    /// both places.
    /// </summary>
    public static TheoryData<string> WaysToEnd => ["release", "other window", "destroyed", "hidden", "pointers off", "handed on"];

    [Theory]
    [MemberData(nameof(WaysToEnd))]
    public void DragAlwaysEndsOnceItHasBegun(string how)
    {
        var taker = new Dragged("list", _told) { With = [new TouchArea()], Rect = { Size = new(100) } };
        // Has no touch area, so it takes part only when the drag is handed to it.
        var other = new Dragged("other", _told);
        _app.Add(new Canvas { Children = [taker, other] });
        _app.Frames();
        _app.Press(Middle);
        // Five units are too short for a drag, so nothing may be told yet. The move by 40 below is
        // long enough.
        _app.MoveTo(Middle + new Vector2(5, 0));
        Assert.Empty(_told);
        _app.MoveTo(Middle + new Vector2(40, 0));
        Assert.Equal(["list begins", "list moves"], _told);

        switch (how)
        {
            case "release":
                _app.Release();
                break;
            case "other window":
                _app.Leave();
                break;
            case "destroyed":
                taker.DestroyObject();
                break;
            case "hidden":
                taker.Object.Active = false;
                break;
            case "pointers off":
                App.Pointers.Enabled = false;
                break;
            case "handed on":
                // Last is the event that the list received most recently. Changing its target
                // passes the running drag to the other object.
                taker.Last!.Dragged = other;
                break;
        }
        _app.Frames(2);
        Assert.Equal(how == "handed on" ? ["list begins", "list moves", "list ends", "other begins"] : ["list begins", "list moves", "list ends"], _told);
        _app.Release();
        _app.Frames();
        // The release must not end a drag a second time, so the count stays at 3. A drag that was
        // handed on is still running with four entries, and the release adds the fifth.
        Assert.Equal(how == "handed on" ? 5 : 3, _told.Count);
    }

    /// <param name="reason">What happens while the player holds the button down.</param>
    [Theory]
    [InlineData("pointer leaves")]
    [InlineData("other window")]
    public void PressIsCancelledWithoutAClick(string reason)
    {
        _app.Add(new Canvas { Children = [Target("button")] });
        _app.Frames();
        _app.Press(Middle);
        // The button reaches 50 units from the middle, so a move by 80 leaves it.
        if (reason == "pointer leaves")
            _app.MoveTo(Middle + new Vector2(80, 0));
        else
            _app.Leave();
        _app.Release();
        // The object still hears of the release, so it can return from its pressed look, but gets
        // no click.
        Assert.Equal(["button down", "button up"], _told);
    }

    [Fact]
    public void DragReleasesThePressedObjectWithoutAClick()
    {
        var row = new Listener("row", _told) { With = [new TouchArea()], Rect = { Size = new(100) } };
        _app.Add(new Canvas { Children = [new Dragged("list", _told) { Rect = { Size = new(300) }, Children = [row] }] });
        _app.Frames();
        _app.Drag(2, Middle, Middle + new Vector2(0, 30));
        _app.Frames();
        // A drag in several steps can report more than one move, so repeated entries are removed.
        // The order remains: the row is released before the list begins to drag.
        Assert.Equal(["row down", "row up", "list begins", "list moves", "list ends"], _told.Distinct());
    }

    /// <summary>
    /// The second value tells whether the target behind or inside the obstacle still receives the
    /// press.
    /// </summary>
    public static TheoryData<string, bool> Obstacles => new()
    {
        { "none", true },
        { "a group that lets pointers through", false },
        { "a group inside it that ignores it", true },
        { "a group that blocks all clicks", false },
        { "a filter", false },
        { "a mask", false },
        { "text in front", true },
    };

    [Theory]
    [MemberData(nameof(Obstacles))]
    public void GroupsFiltersAndMasksKeepPointersOut(string obstacle, bool reached)
    {
        var target = Target("target");
        UIComponent holder = new Panel { Rect = { Size = new(200) }, Children = [target] };
        Component? added = obstacle switch
        {
            "a group that lets pointers through" or "a group inside it that ignores it" => new CanvasGroup { TakesPointers = false },
            "a group that blocks all clicks" => new CanvasGroup { IsClosed = true },
            "a filter" => new Closed(),
            "a mask" => new Mask(),
            _ => null,
        };
        if (added != null)
            holder.Object.Add(added);
        // The group on the target itself cancels the effect of the one on its holder.
        if (obstacle == "a group inside it that ignores it")
            target.Object.Add(new CanvasGroup { IgnoresAbove = true });
        // The holder is 200 wide, so after this move the masked area begins 200 units right of the
        // middle, and the target lies outside it.
        if (obstacle == "a mask")
            holder.Rect.Position = new(300, 0);
        // Undoes the holder's move, so that the target stays under the pointer in every case.
        target.Rect.Position = -holder.Rect.Position;
        _app.Add(new Canvas { Children = obstacle == "text in front" ? [holder, new Label { Rect = { Size = new(300) } }] : [holder] });
        _app.Frames();

        _app.Press(Middle);
        _app.Release();
        _app.Frames();
        Assert.Equal(reached, _told.Count > 0);
    }

    [Fact]
    public void APressElsewhereEndsTheSelection()
    {
        // The field covers -150 to -50 and the other object -50 to 50, so the click in the middle
        // can't hit the field.
        var field = new InputField { With = [new TouchArea()], Rect = { Size = new(100), Position = new(-100, 0) } };
        _app.Add(new Canvas { Children = [field, Target("other")] });
        _app.Frames();
        _app.Click(field.Rect);
        _app.Frames();
        Assert.True(field.IsFocused);
        _app.Click(Middle);
        _app.Frames();
        Assert.False(field.IsFocused);
        // The object that is pressed instead doesn't become the selected one.
        Assert.Null(App.Pointers.Selected);
    }

    /// <summary>An object that covers the screen passes on only the clicks on one button. The arrows of tutorials also pass on clicks.</summary>
    [Fact]
    public void PointerEventsCanBePassedOnToAnotherObject()
    {
        var button = Target("button");
        // The cover is the later child and fills the canvas, so both clicks land on it first.
        var cover = new Cover(button.Object) { Rect = { Anchor = Anchor.Fill } };
        _app.Add(new Canvas { Children = [button, cover] });
        _app.Frames();
        _app.Click(Middle);
        _app.Click(new Vector2(700, 500));
        _app.Frames();
        // The click at (700, 500) is outside the button and is dropped. The button is told of no
        // press or release, because the cover passes on only clicks.
        Assert.Equal(["button click"], _told);
    }

    /// <summary>Many containers stay active while their contents are hidden.</summary>
    [Fact]
    public void FailedClickOfATestSaysWhetherItsTargetIsHiddenOrCovered()
    {
        var content = Target("content");
        var container = new Panel { Rect = { Size = new(100) }, Children = [content] };
        // The cover is larger than the container and comes after it, so it hides the container
        // completely from the pointer.
        var cover = new TouchArea { Object = { Name = "cover" }, Rect = { Size = new(200) } };
        _app.Add(new Canvas { Children = [container, cover] });
        string Refusal(UIRect target) => Assert.Throws<InvalidOperationException>(() => _app.Click(target)).Message;

        Assert.Contains("cover lies over it", Refusal(container.Rect));
        content.Object.Active = false;
        // The container itself is still active. The message has to look at its contents, because
        // the only touch area in it is now hidden.
        Assert.Contains("it is hidden", Refusal(container.Rect));
        Assert.Contains("it is hidden", Refusal(content.Rect));
    }

    static Listener? Find(SceneObject thing, string name)
    {
        foreach (var listener in thing.AllBelow<Listener>())
            if (listener.Name == name)
                return listener;
        return null;
    }

    Listener Target(string name) => new(name, _told) { With = [new TouchArea()], Rect = { Size = new(100) } };

    /// <summary>
    /// Takes presses and clicks but no drags, so a drag that starts on it goes to a Dragged above
    /// it.
    /// </summary>
    sealed class Listener(string name, List<string> told) : UIComponent, IPointerDown, IPointerUp, IPointerClick
    {
        public string Name => name;

        public void OnPointerDown(PointerEvent e) => told.Add($"{name} down");
        public void OnPointerUp(PointerEvent e) => told.Add($"{name} up");
        public void OnPointerClick(PointerEvent e) => told.Add($"{name} click");
    }

    sealed class Timed(List<(int, double)> clicks) : UIComponent, IPointerClick
    {
        public void OnPointerClick(PointerEvent e) => clicks.Add((e.ClickCount, e.PressTime));
    }

    sealed class Dragged(string name, List<string> told) : UIComponent, IPointerDragBegin, IPointerDrag, IPointerDragEnd
    {
        /// <summary>
        /// Keeps the latest event, so that a test can change a drag while it is running.
        /// </summary>
        public PointerEvent? Last { get; private set; }

        public void OnPointerDragBegin(PointerEvent e) => Tell("begins", e);
        public void OnPointerDrag(PointerEvent e) => Tell("moves", e);
        public void OnPointerDragEnd(PointerEvent e) => Tell("ends", e);

        void Tell(string what, PointerEvent e)
        {
            Last = e;
            told.Add($"{name} {what}");
        }
    }

    sealed class NoClicks : UIComponent, IClickFilter
    {
        /// <summary>
        /// False at first, so a new filter refuses clicks until a test sets this.
        /// </summary>
        public bool TakesClicks { get; set; }
        public int Ignored { get; private set; }
        public void OnIgnored() => Ignored++;
    }

    /// <summary>
    /// Refuses every point, so nothing below its object can be reached.
    /// </summary>
    sealed class Closed : UIComponent, IPointerFilter
    {
        public bool Accepts(Vector2 screenPoint) => false;
    }

    sealed class Cover(SceneObject target) : TouchArea, IPointerClick
    {
        public void OnPointerClick(PointerEvent e)
        {
            // The target needs a Graphic, otherwise this line throws. Clicks that miss the graphic
            // end here without reaching anyone.
            if (target.Get<Graphic>()!.IsUnder(e.Position))
                App.Pointers.Send(PointerKind.Click, e.Copy(), target);
        }
    }
}
