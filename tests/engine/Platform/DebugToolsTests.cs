/*
 * Checks the debug panels, which are drawn with ImGui, and how they share the mouse and keyboard
 * with the game. A panel is a callback that runs again whenever the panel is drawn, so the tests
 * open the panels and run frames before they use a control. The callbacks pass results out through
 * captured variables: counters, texts and, by means of Middle, the positions to click. The app
 * must draw here, unlike in tests that turn Draws off.
 */
using Engine.Testing;

namespace Engine.Tests;

public sealed class DebugToolsTests : IDisposable
{
    readonly TestApp _app = TestApp.Start(new() { WindowSize = new(800, 600) });

    public void Dispose() => _app.Dispose();

    [Fact]
    public void DebugPanelReceivesClicksAndTextInsteadOfTheGame()
    {
        int clicks = 0;
        string text = "";
        bool flag = false;
        int choice = 0;
        Vector2 button = default, field = default;
        using var panel = App.Debug.Add("Cheats", gui =>
        {
            // The button returns true in the frame in which it is clicked, so clicks counts clicks
            // and not frames.
            button = Middle(() => clicks += gui.Button("Give coins") ? 1 : 0);
            using (gui.Group("Player"))
            {
                field = Middle(() => gui.Field("name", ref text));
                using (gui.Row())
                {
                    gui.Text("Level 12 <color=red><b>3 errors</b></color> 100%\nsecond line", Color.Hex(0xFFD24A));
                    gui.Toggle("rich", ref flag);
                    gui.Picture(new Sprite(Bitmap.White), new(16));
                }
                using (gui.Disabled())
                    gui.Button("Give coins");
            }
            gui.Choice("speed", ref choice, ["slow", "fast", "very fast"], columns: 3);
        });
        _app.Frames();
        // While the panels are closed, the callback doesn't run and the position keeps its default
        // value.
        Assert.Equal(default, button);

        App.Debug.IsOpen = true;
        // Draws the panel, which fills in the positions that the clicks below need.
        _app.Frames(3);
        _app.Click(button);
        _app.Frames();
        Assert.Equal(1, clicks);
        // The panel has used up the click, so the game must not see it as well.
        Assert.False(App.Input.AnyPressed);

        _app.Click(field);
        _app.Frames();
        _app.Type("Ada");
        // The text field has the focus, so this key belongs to it and stays hidden from the game.
        _app.Press(Key.A);
        _app.Frames(2);
        Assert.Equal("Ada", text);
        Assert.False(App.Input.Pressed(Key.A));
        _app.Save(_app.Screenshot(), "panels");

        // Near the bottom right corner, beside the panel. An open panel must not take input from
        // the rest of the window.
        _app.Press(new Vector2(790, 10));
        Assert.True(App.Input.Pressed(MouseButton.Left));
        _app.Release();
    }

    [Theory]
    [InlineData("-12", -12)]
    [InlineData("99999999999", int.MaxValue)]
    [InlineData("-99999999999", int.MinValue)]
    [InlineData("many", 7)]
    public void NumberFieldLimitsLargeNumbersAndIgnoresText(string typed, int expected)
    {
        // The value that "many" must leave untouched. Numbers beyond the range of int stop at its
        // nearest end instead of overflowing.
        int number = 7;
        Vector2 field = default;
        using var panel = App.Debug.Add("Cheats", gui => field = Middle(() => gui.Number("coins", ref number)));
        App.Debug.IsOpen = true;
        _app.Frames(3);
        // A double click selects the whole content of the field.
        _app.Click(field);
        _app.Click(field);
        _app.Type(typed);
        _app.Frames(2);
        Assert.Equal(expected, number);
    }

    /// <summary>The pointer can move onto the panel and click within one slow frame. The panel gets this click, but no drag that begins outside.</summary>
    [Fact]
    public void DebugPanelReceivesOnlyPressesThatBeginOnIt()
    {
        int clicks = 0;
        // The third argument places the panel: with a window of 800 x 600, it covers x from 600 to
        // 800 over the full height. So x = 100 is outside and x = 700 is on the button.
        using var panel = App.Debug.Add("Fixed",
            gui => clicks += gui.Button("Here", size: new(-1, -1)) ? 1 : 0,
            screen => new(new(screen.X - 200, 0, 200, screen.Y), IsBar: true));
        App.Debug.IsOpen = true;
        _app.Frames(2);
        _app.MoveTo(new(100, 300));
        // Moving and clicking arrive in the same frame. The last drawn frame still had the pointer
        // outside, yet the click belongs to the panel.
        _app.Stall(() => _app.Click(new Vector2(700, 300)));
        _app.Frames(2);
        Assert.Equal((1, false), (clicks, App.Input.Pressed(MouseButton.Left)));

        _app.Press(new Vector2(100, 300));
        _app.MoveTo(new(700, 300));
        // The drag began in the game, so the game keeps following the mouse above the panel, and
        // letting go there doesn't click the button.
        Assert.Equal(new Vector2(700, 300), App.Input.Mouse);
        _app.Release();
        _app.Frames(2);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void OnlyTheVisibleRowsOfALongListAreDrawn()
    {
        // Declared outside the callback, so that the heights last from one frame to the next.
        var heights = new List<float>();
        var drawn = new List<int>();
        using var panel = App.Debug.Add("List", gui =>
        {
            // Without this, the list would collect the rows of all frames instead of the latest
            // one.
            drawn.Clear();
            using var list = gui.Scroll(200);
            gui.Rows(100, heights, row =>
            {
                drawn.Add(row);
                gui.Button($"{row}", size: new(300, row % 2 == 0 ? 40 : 80));
            });
        });
        (App.Debug.IsOpen, App.Debug.DrawsAllRows) = (true, false);
        _app.Frames(3);
        // The rows are 40 and 80 high in turn. Three of them fill 160 of the 200 units, so the
        // fourth is partly visible and must be drawn too.
        Assert.Equal([0, 1, 2, 3], drawn);
        // The pointer must be over the list for the wheel to move it, hence the point of a button
        // in it. The distance is large enough to reach the end.
        _app.Scroll(App.Debug.Screen!.Buttons[1].Point, -200);
        _app.Frames(3);
        Assert.Equal([97, 98, 99], drawn);
    }

    [Fact]
    public void FailingDebugPanelIsClosedAndOthersContinue()
    {
        int drawn = 0;
        App.Debug.IsOpen = true;
        App.Debug.Add("Bad", gui =>
        {
            // Neither the group nor the row is closed before the exception. The good panel must
            // still be drawn properly after them.
            gui.Group("left open");
            gui.Row();
            throw new InvalidDataException();
        });
        using var good = App.Debug.Add("Good", _ => drawn++);
        Assert.Throws<LoggedErrorException>(() => _app.Frames());
        _app.Frames(2);
        // One frame with the error and two without. That the later frames don't throw shows that
        // the bad panel no longer runs.
        Assert.Equal(3, drawn);
    }

    /// <summary>Draws a control and returns its centre, in screen pixels.</summary>
    static Vector2 Middle(Action draw)
    {
        // Must come directly before the two reads, because ImGui returns the rectangle of the last
        // control drawn.
        draw();
        var middle = (ImGuiNET.ImGui.GetItemRectMin() + ImGuiNET.ImGui.GetItemRectMax()) / 2;
        // ImGui measures y from the top, the app from the bottom. In a window 600 high, 20 becomes
        // 580.
        return new(middle.X, App.Window.Size.Y - middle.Y);
    }
}
