/*
 * Checks layout, tab selection, element reuse and screen creation of ProtoGui inside a running
 * test app. The constructor loads fonts and icons, then builds a 600 by 400 panel on a canvas and
 * hands its rect to the ProtoGui that the layout tests fill. The tests let the app run through
 * clicks, frames or awaited tasks, and then read the resulting objects. The last test leaves _gui
 * aside and opens the two screens declared below it through ScreenController.
 */
using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class ProtoGuiTests : IDisposable
{
    readonly TestApp _app;
    readonly ProtoGui _gui;

    public ProtoGuiTests()
    {
        GameProcess.Prepare();
        _app = TestApp.Start(new() { Draws = false, TemplateAssemblies = [typeof(BuiltScreen).Assembly] });
        _app.Await(Kit.Fonts.LoadAsync());
        _app.Await(Kit.Icons.LoadAsync());
        Profile.current = new ClientProfile();
        var panel = new Panel { With = [new Column { Align = new(.5f) }], Rect = { Size = new(600, 400) } };
        App.Scenes.Create("Stage").Add(new Canvas { Children = [panel] });
        _gui = new(panel.Rect);
    }

    public void Dispose()
    {
        // The profile and the event manager are static, so whatever stays in them would carry over
        // into the next test.
        Profile.current = null;
        EventManager.Instance.Clear();
        GameRun.End();
        _app.Dispose();
    }

    [Fact]
    public void OnlyOneTabOfAGroupIsSelected()
    {
        var chosen = new List<int>();
        var tabs = _gui.HorizontalGroup();
        UIRect[] all = [.. Enumerable.Range(0, 3).Select(number => tabs.Tab(chosen.Add, number).Height(60).target)];
        // The second click on tab 2 hits a tab that is already on and reports nothing, so four
        // clicks leave only 1, 2, 0 in the list.
        foreach (int number in new[] { 1, 2, 2, 0 })
            _app.Click(all[number]);
        Assert.Equal([1, 2, 0], chosen);
        Assert.Equal([true, false, false], all.Select(tab => tab.Object.Get<Toggle>()!.IsOn));
    }

    /// <summary>An element can have a fixed size, the size of its contents, or all the available space.</summary>
    [Fact]
    public void ElementsGetTheSpaceThatTheyRequest()
    {
        var column = _gui.VerticalGroup();
        column.Width(500);
        var centred = column.Text((LString)"Wheat");
        var left = column.Text((LString)"Wheat", align: new(0, .5f));
        var row = column.HorizontalGroup();
        row.FlexWidth();
        row.Icon(40);
        row.FlexibleSpace();
        var icon = row.Icon(60);
        _app.Frames();
        Assert.InRange(centred.target.Width, 50, 200);
        // The text with an explicit alignment takes the whole 500 of the column, while the centred
        // one keeps to about the width of its word.
        Assert.Equal((500, 500, new Vector2(60)), (left.target.Width, row.target.Width, icon.target.Local.Size));
        // The flexible space pushes the second icon to the end of the row.
        Assert.Equal(row.target.ScreenAt(1, 0).X, icon.target.ScreenAt(1, 0).X, 1);
    }

    [Fact]
    public void ListElementsAreCreatedOnceAndReused()
    {
        int built = 0;
        // The outer callback runs once per created element and returns the function that puts a
        // value into it, so the counter shows creations, not updates.
        var list = _gui.GridList<string>(element =>
        {
            built++;
            LText text = element.Text()!;
            return shown => text.text = (LString)shown;
        }, new(100, 50), horizontal: true, rows: 2);
        string[] Shown() => [.. list.Elements<Column>().Select(element => element.Object.GetBelow<Label>()!.Text)];

        list.SetData(["wheat", "corn", "milk"]);
        Assert.Equal(["wheat", "corn", "milk"], Shown());
        _app.Frames();
        Vector2 GetPosition(int index) => list.GetElement(index)!.ScreenAt(0, 0) - list.GetElement(0)!.ScreenAt(0, 0);
        // Two rows fill from top to bottom before the next column starts: index 1 lies 50 below
        // index 0, and index 2 lies 100 to its right.
        Assert.Equal([new(0, -50), new(100, 0)], [GetPosition(1), GetPosition(2)]);

        list.SetData(["egg", "wool"]);
        Assert.Equal(["egg", "wool"], Shown());
        // Both new strings went into existing elements, so the count stays at the three that the
        // first data needed.
        Assert.Equal(3, built);
        Assert.Throws<InvalidOperationException>(() => list.SetData([1, 2]));
    }

    [Fact]
    public void ScreenIsCreatedAgainEachTimeItOpens()
    {
        _app.Await(ScreenController.Screen<BuiltScreen>().Show());
        var ground = ScreenController.Instance.Peek()!;
        _app.Await(ScreenController.Screen<BuiltPopup>().Show());
        var first = ScreenController.Instance.Peek()!;
        var closed = first.Object.GetBelow<ProtoGuiButton>()!;
        _app.Click(closed.Rect);
        // Closing goes on after the click, so the destruction can be checked only once the lower
        // screen is on top and the controller is idle.
        _app.Until(() => ScreenController.Instance.Peek() == ground && !ScreenController.Instance.IsBusy);
        Assert.True(first.IsDestroyed);

        _app.Await(ScreenController.Screen<BuiltPopup>().Show());
        Assert.NotSame(first, ScreenController.Instance.Peek());
        // Filling the same screen twice would leave two buttons here.
        Assert.Single(ScreenController.Instance.Peek()!.Object.AllBelow<ProtoGuiButton>().ToArray());
    }
}

/// <summary>An empty screen that stays open below <see cref="BuiltPopup"/>.</summary>
sealed class BuiltScreen : ProtoGuiScreen, IScreenSetup
{
    public Task Setup() => Task.CompletedTask;

    protected override void Fill(ProtoGui gui) { }
}

sealed class BuiltPopup : ProtoGuiScreen, IScreenSetup
{
    public Task Setup() => Task.CompletedTask;

    protected override void Fill(ProtoGui gui)
    {
        CreateDefaultScreenPanel(ref gui, (LString)"Harvest");
        gui.Button(Close).Text((LString)"Thanks");
    }
}
