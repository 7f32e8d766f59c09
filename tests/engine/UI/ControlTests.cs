/*
 * Acts as a user who points, clicks, drags and scrolls, and checks the states, reports and
 * positions of buttons, toggles and lists. A test typically adds a canvas with a control in the
 * centre of the window, sends input to that point through the test app, and lets frames pass so
 * that layout and movement take effect. Most list tests share List and Row, whose fixed sizes make
 * it possible to calculate the expected offsets from the number of rows.
 */
using Engine.Testing;

namespace Engine.Tests.UI;

public sealed class ControlTests : IDisposable
{
    /// <summary>
    /// The centre of the 800 x 600 window, where a control without a position of its own lies.
    /// </summary>
    static readonly Vector2 Middle = new(400, 300);

    readonly TestApp _app = TestApp.Start(new() { WindowSize = new(800, 600), Draws = false });

    public void Dispose() => _app.Dispose();

    [Fact]
    public void ButtonReportsEachChangeOfItsState()
    {
        var group = new CanvasGroup();
        var states = new List<ControlState>();
        var button = new Button { With = [new TouchArea()], Rect = { Size = new(100) }, StateChanged = states.Add };
        _app.Add(new Canvas { With = [group], Children = [button] });
        _app.Frames();
        _app.MoveTo(Middle);
        _app.Press(Middle);
        // The button reaches 50 to each side, so 80 is outside. A held button looks normal while
        // the pointer is outside, and pressed again when it returns.
        _app.MoveTo(Middle + new Vector2(80, 0));
        _app.MoveTo(Middle);
        _app.Release();
        // The pointer still rests on the button, so enabling it again leads to Hovered, not to
        // Normal.
        group.Interactable = false;
        group.Interactable = true;
        button.Interactable = false;
        button.Interactable = true;
        using var player = new PlayerInput(App.Window);
        // The pointer leaves the window without a move to another point, so only this event can
        // end the hovering.
        player.Window(SDL.SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE);
        _app.Frames();
        Assert.Equal(
        [
            ControlState.Hovered, ControlState.Pressed, ControlState.Normal, ControlState.Pressed, ControlState.Hovered,
            ControlState.Disabled, ControlState.Hovered, ControlState.Disabled, ControlState.Hovered, ControlState.Normal,
        ], states);
    }

    [Theory]
    [InlineData(false, ControlState.Disabled)]
    [InlineData(true, ControlState.Normal)]
    public void ButtonsInADisabledGroupAreDisabledUnlessAGroupInsideItIgnoresThat(bool ignoresAbove, ControlState state)
    {
        var button = new Button();
        var inner = new Panel { With = [new CanvasGroup { IgnoresAbove = ignoresAbove }], Children = [button] };
        _app.Add(new Canvas { With = [new CanvasGroup { Interactable = false }], Children = [inner] });
        Assert.Equal(state, button.State);
    }

    [Fact]
    public void ClickOnADisabledButtonIsNotReported()
    {
        int told = 0;
        App.Pointers.Clicked.Follow(_ => told++);
        var button = new Button { With = [new TouchArea()], Rect = { Size = new(100) }, Interactable = false };
        // The button disables itself during its own click. That click must still be reported,
        // because the button was enabled when it was clicked.
        button.Clicked = () => button.Interactable = false;
        _app.Add(new Canvas { Children = [button] });
        _app.Click(Middle);
        Assert.Equal(0, told);
        button.Interactable = true;
        _app.Click(Middle);
        Assert.Equal(1, told);
    }

    [Fact]
    public void ClickSwitchesAToggleUnlessItIsDisabled()
    {
        var told = new List<bool>();
        var toggle = new Toggle { With = [new TouchArea()], Rect = { Size = new(100) }, Changed = told.Add };
        _app.Add(new Canvas { Children = [toggle] });
        _app.Click(Middle);
        _app.Click(Middle);
        toggle.Interactable = false;
        _app.Click(Middle);
        Assert.Equal([true, false], told);
    }

    [Fact]
    public void OnlyOneToggleOfAGroupIsOn()
    {
        var group = new ToggleGroup();
        var told = new List<string>();
        var toggles = "abc".Select(name => new Toggle { Group = group, Changed = on => told.Add($"{name} {on}") }).ToArray();
        toggles[0].IsOn = true;
        toggles[1].IsOn = true;
        toggles[1].IsOn = false;
        // The old toggle reports that it is off before the new one reports that it is on.
        // Switching off the last one is refused without a report, as the group doesn't allow none.
        Assert.Equal(["a True", "a False", "b True"], told);
        Assert.Equal(toggles[1], group.Current);

        group.AllowsNone = true;
        toggles[1].IsOn = false;
        Assert.Null(group.Current);
    }

    [Fact]
    public void ListRollsOnAfterADragUntilItIsPressedAndSpringsBackAtItsEnd()
    {
        var list = List(20);
        // A value of 1 is the top of the list, and 0 is its end.
        Assert.Equal(1, list.Value.Y);
        // Returns how far the list is scrolled down: 0 at the top, and negative when it is pulled
        // down beyond it.
        float Top() => list.Content!.In(list.Rect).Top - list.Rect.Local.Top;

        _app.Press(Middle);
        _app.MoveTo(Middle + new Vector2(0, 12));
        _app.MoveTo(Middle + new Vector2(0, 100));
        // The distance counts from the press, so the first short move isn't lost.
        Assert.Equal(100, Top(), 1);
        _app.Release();
        float thrown = Top();
        _app.Advance(2);
        Assert.True(Top() > thrown + 20, $"The list only rolled from {thrown} to {Top()}");

        // A press stops the rolling list.
        list.Value = new(0, 1);
        _app.Frames();
        _app.Drag(1, Middle, Middle + new Vector2(0, 12), Middle + new Vector2(0, 100));
        _app.Press(Middle);
        float stopped = Top();
        _app.Advance(1);
        // Compared without tolerance, as even slow rolling would be a failure.
        Assert.Equal(stopped, Top());
        _app.Release();

        // The list can be dragged a little beyond its end, and then springs back.
        list.Value = new(0, 1);
        _app.Frames();
        _app.Drag(4, Middle, Middle - new Vector2(0, 150));
        // The pointer moved 150, but the list follows only part of the way beyond its end.
        Assert.InRange(Top(), -80, -10);
        _app.Advance(2);
        Assert.Equal(0, Top());
        Assert.Equal(0, _app.LastFrame.LayoutPasses);
    }

    [Fact]
    public void ListThatIsHeldStillBeforeItsReleaseDoesNotRollOn()
    {
        var list = List(20);
        _app.Press(Middle);
        _app.MoveTo(Middle + new Vector2(0, 12));
        _app.MoveTo(Middle + new Vector2(0, 100));
        // The pointer rests for .2 s, so the speed of the earlier move must no longer count at the
        // release.
        _app.Advance(.2f);
        _app.Release();
        float released = list.Value.Y;
        _app.Advance(1);
        Assert.Equal(released, list.Value.Y);
    }

    [Fact]
    public void ListScrollsByWheelAndKeepsItsPositionWhenItGrows()
    {
        var list = List(20);
        _app.Scroll(Middle, -2);
        _app.Advance(1);
        float top = list.Content!.In(list.Rect).Top;
        // Each step of the wheel scrolls by 110.
        Assert.Equal(220, top - list.Rect.Local.Top, 1);
        list.Content!.Object.AddChild(Row());
        _app.Frames();
        // The distance from the top is kept, not the value. With 20 rows, 220 of 700 are scrolled.
        // The new row makes that 220 of 750, whereas the old value would move the list to about
        // 236.
        Assert.Equal(top, list.Content!.In(list.Rect).Top, 1);

        _app.Scroll(Middle, -100);
        _app.Advance(1);
        Assert.Equal(0, list.Value.Y, 3);
    }

    /// <summary>The player has scrolled to the end of the list, which then loses rows, for example because they were sold.</summary>
    /// <param name="rows">The number of rows that are left. Six of them fill the view.</param>
    [Theory]
    [InlineData(10, 200)]
    [InlineData(2, 0)]
    public void ListThatLosesRowsAtItsEndShowsTheRemainingOnes(int rows, float offset)
    {
        var list = List(20);
        list.Value = default;
        _app.Frames();
        // Relies on Destroy removing the child from Children at once, otherwise the loop wouldn't
        // end.
        while (list.Content!.Object.Children.Count > rows)
            list.Content!.Object.Children[^1].Destroy();
        _app.Frames(2);
        // Ten rows are 500 high, 200 more than the view, so that is the new end. Two rows fit into
        // the view, so the list returns to its top.
        Assert.Equal(offset, list.Content!.In(list.Rect).Top - list.Rect.Local.Top, 1);
    }

    [Fact]
    public void ListScrollsToAChildThatWasJustAdded()
    {
        var list = List(3);
        var told = new List<Vector2>();
        list.Changed = told.Add;
        var children = list.Content!.Object;
        for (int i = 0; i < 20; i++)
            children.AddChild(Row());
        // The new rows haven't been laid out yet, so the target position is only known after the
        // next frame.
        list.ScrollTo(children.Children[10].Rect, seconds: 0);
        _app.Frames();
        Assert.Equal(0, children.Children[10].Rect.In(list.Rect).Center.Y, 1);
        // There is one report, with the final value, and none for positions in between.
        Assert.Equal([list.Value], told);

        _app.Await(list.ScrollTo(children.Children[22].Rect).Ended);
        // The last row can't be centred, as the list would have to scroll beyond its end. It stops
        // there instead.
        Assert.Equal(0, list.Value.Y);
    }

    [Fact]
    public void ListThatIsShorterThanItsViewDoesNotScroll()
    {
        var list = List(2);
        _app.Scroll(Middle, -3);
        _app.Drag(2, Middle, Middle + new Vector2(0, 60));
        _app.Advance(1);
        // Two rows are 100 high in a view of 300, so wheel and drag leave no lasting offset.
        Assert.Equal(list.Rect.Local.Top, list.Content!.In(list.Rect).Top);
    }

    /// <summary>A horizontal list is inside a vertical one. Each of them scrolls only for drags in its own direction.</summary>
    [Fact]
    public void NestedListsScrollOnlyInTheirOwnDirection()
    {
        var page = List(20);
        var row = new ScrollView
        {
            Horizontal = true,
            With = [new TouchArea()],
            Rect = { PreferredHeight = 60 },
            Content = new Panel { Rect = { Size = new(900, 60) } }.Rect,
        };
        page.Content!.Object.AddChild(row);
        row.Object.SiblingIndex = 0;
        _app.Frames();
        var point = row.Rect.ScreenAt(.5f, .5f);
        // The drag is slightly slanted, as by a real hand. Its 5 units upwards or downwards must
        // not move the page.
        _app.Drag(3, point, point - new Vector2(60, 5));
        _app.Advance(2);
        Assert.True(row.Value.X > 0 && page.Value.Y == 1);

        float x = row.Value.X;
        _app.Drag(3, point, point + new Vector2(5, 60));
        // The row has come to rest before its value was stored, so any change of it now would come
        // from the second drag.
        _app.Advance(2);
        Assert.True(row.Value.X == x && page.Value.Y < 1);
    }

    /// <summary>Most mice have only a vertical wheel.</summary>
    [Fact]
    public void VerticalWheelScrollsAHorizontalList()
    {
        var list = new ScrollView
        {
            Horizontal = true,
            With = [new TouchArea()],
            Rect = { Size = new(300, 60) },
            Content = new Panel { Rect = { Size = new(900, 60) } }.Rect,
        };
        _app.Add(new Canvas { Children = [list] });
        list.Value = default;
        _app.Frames();
        _app.Scroll(Middle, -2);
        _app.Advance(1);
        // Scrolling down moves the content to the left, by the same 110 per step as in a vertical
        // list.
        Assert.Equal(-220, list.Content!.In(list.Rect).X - list.Rect.Local.X, 1);
    }

    /// <summary>
    /// Adds a list with a view of 200 x 300 to the app. The frame at the end lays it out, so that
    /// callers can read positions at once. With 20 rows, the content is 1000 high and can scroll by
    /// 700.
    /// </summary>
    ScrollView List(int rows)
    {
        var content = new Panel { With = [new Column { Stretches = true }], Children = [.. Enumerable.Range(0, rows).Select(_ => Row().Object)] };
        var list = new ScrollView { Vertical = true, With = [new TouchArea()], Rect = { Size = new(200, 300) }, Content = content.Rect };
        _app.Add(new Canvas { Children = [list] });
        _app.Frames();
        return list;
    }

    static Panel Row() => new() { Rect = { PreferredHeight = 50 } };
}
