/*
 * Checks the rectangles that anchors and layout groups give to the children of a panel, and when
 * the layout runs at all. Each entry of Cases pairs a function that builds a panel with the
 * expected places as text. The theory receives an entry's name, builds the panel, runs a frame and
 * compares the places with what Describe returns. The other tests use the same helpers for
 * repeated layouts, moved objects and the scale of the canvas.
 */
using System.Globalization;
using Engine.Testing;

namespace Engine.Tests.UI;

public sealed class LayoutTests : IDisposable
{
    static readonly Vector2 Screen = new(1000, 600);

    /// <summary>Panels of 400 x 200 units, with the expected rectangles of their children: left, bottom, width and height within the panel.</summary>
    static readonly Dictionary<string, (Func<UIComponent> Build, string Places)> Cases = new()
    {
        ["the middle by default"] = (() => Panel([Box(100, 50)]), "150 75 100 50"),
        ["a corner, with its own pivot"] = (() => Panel([Box(100, 50, r => { r.Anchor = Anchor.TopRight; r.Position = new(-10, -20); })]), "290 130 100 50"),
        ["margins of a filling one"] = (() => Panel([Box(null, null, r => { r.Anchor = Anchor.Fill; r.Margins = new(10, 20, 30, 40); })]), "10 40 360 140"),
        ["margins where the anchors meet only move"] = (() => Panel([Box(null, 30, r => { r.Anchor = Anchor.FillTop; r.Margins = new(10, 20, 30, 0); })]),
            "10 150 360 30"),

        ["row"] = (() => Panel(new Row { Gap = 10, Padding = 20 }, [Box(50, 40), Box(60, 30)]), "20 140 50 40; 80 150 60 30"),
        ["row, in the middle"] = (() => Panel(new Row { Gap = 10, Align = new(.5f) }, [Box(50, 40), Box(60, 30)]), "140 80 50 40; 200 85 60 30"),
        ["row, reversed and stretched"] = (() => Panel(new Row { Stretches = true, Reversed = true }, [Box(50, 40), Box(60, 30)]), "60 0 50 200; 0 0 60 200"),
        ["what is left over goes to those that grow"] = (() => Panel(new Row(), [Box(100, 20, r => r.Grow = 1), Box(100, 20, r => r.Grow = 3)]),
            "0 180 150 20; 150 180 250 20"),
        ["what is missing is taken from those that can shrink"] = (() => Panel(new Row(),
            [Box(300, 20), Box(null, 20, r => r.PreferredWidth = 200), Box(null, 20, r => { r.PreferredWidth = 100; r.MinWidth = 50; })]),
            "0 180 300 20; 300 180 40 20; 340 180 60 20"),

        ["column"] = (() => Panel(new Column { Gap = 10, Padding = new(5, 6, 7, 8) }, [Box(50, 40), Box(60, 30)]), "5 154 50 40; 5 114 60 30"),
        ["column, aligned to the bottom right"] = (() => Panel(new Column { Align = new(1, 0) }, [Box(50, 40), Box(60, 30)]), "350 30 50 40; 340 0 60 30"),

        ["columns, from the top right"] = (() => Panel(new Columns { Gap = 10, MaxHeight = 100 },
            [Box(50, 40), Box(0, 0), Box(60, 50), Box(40, 30), Box(70, 120)]),
            "350 160 50 40; 400 160 0 0; 340 100 60 50; 290 170 40 30; 210 80 70 120"),

        ["grid fills lines"] = (() => Panel(new Grid { CellSize = new(150, 50), Gap = new(10) }, [Box(1, 1), Box(1, 1), Box(1, 1)]),
            "0 150 150 50; 160 150 150 50; 0 90 150 50"),
        ["grid, columns first, from the bottom right"] = (() => Panel(
            new Grid { CellSize = new(100, 50), Rows = 2, FillsColumnsFirst = true, StartCorner = new(1, 0), Align = new(0) },
            [Box(1, 1), Box(1, 1), Box(1, 1)]),
            "100 0 100 50; 100 50 100 50; 0 0 100 50"),

        ["switched off and ignoring ones take no part"] = (() => Panel(new Row(),
            [Box(50, 40, r => r.Object.Active = false), Box(60, 30), Box(10, 10, r => r.IgnoresLayout = true)]),
            "hidden; 0 170 60 30; 195 95 10 10"),
        ["groups in groups take the size of their content"] = (() => Panel(new Row { Gap = 10 },
            [new Panel { With = [new Column { Padding = 5 }], Children = [Box(30, 20), Box(40, 20)] }, Box(60, 30)]), "0 150 50 50; 60 170 60 30"),
        ["a group that fits stays small in a stretching one"] = (() => Panel(new Column { Stretches = true, Align = new(.5f, 1) },
            [new Panel { With = [new Row { Padding = 5, FitsWidth = true }], Children = [Box(30, 20)] }]), "180 170 40 30"),
    };

    readonly TestApp _app = TestApp.Start(new() { WindowSize = Screen, Draws = false });

    /// <summary>
    /// The theory gets only the names and looks up the rest, so each run builds its own panel and a
    /// failed test shows its case.
    /// </summary>
    public static TheoryData<string> Names => [.. Cases.Keys];

    public void Dispose() => _app.Dispose();

    [Theory]
    [MemberData(nameof(Names))]
    public void LayoutGivesChildrenTheExpectedRectangles(string name)
    {
        // Two cases worked out: boxes of 100 and 100 leave 200 of 400, which growing by 1 and 3
        // splits into 50 and 150, so they become 150 and 250 wide. Boxes of 300, 200 and 100 are
        // 200 too wide. The last two can give up 200 and 50, so they lose 160 and 40 and end at 40
        // and 60.
        var (build, rects) = Cases[name];
        var panel = Show(build());
        _app.Frames();
        // Children are listed in their order below the panel, not by place, so in the reversed row
        // the first one has the larger x. The case with columns also shows that an empty box takes
        // no gap, and that a box of 120 gets a column of its own despite the maximum of 100.
        Assert.Equal(rects, string.Join("; ", panel.Children.Select(child => Describe(child, panel.Rect))));
    }

    [Fact]
    public void LayoutRunsOnlyWhereSomethingHasChanged()
    {
        var changing = Box(50, 40);
        var panel = Show(Panel(new Row(), [changing, Box(60, 30)]));
        _app.Frames(3);
        // The frames before the last one do the first layout. After that, a frame without changes
        // must neither run a layout nor allocate memory.
        Assert.Equal((0, 0), (_app.LastFrame.LayoutPasses, _app.LastFrame.AllocatedBytes));

        // Setting a value that is already there must not count as a change.
        changing.Rect.Size = changing.Rect.Size;
        panel.Rect.Position = panel.Rect.Position;
        _app.Frames();
        Assert.Equal(0, _app.LastFrame.LayoutPasses);

        changing.Rect.Size = new(80, 40);
        _app.Frames();
        Assert.Equal(1, _app.LastFrame.LayoutPasses);
        Assert.Equal("80 170 60 30", Describe(panel.Children[1], panel.Rect));
    }

    [Fact]
    public void LayoutNowPositionsChildrenAtOnce()
    {
        var panel = Show(Panel(new Column(), []));
        // No frame runs in this test, so only LayoutNow can have placed the new child.
        var added = panel.Object.AddChild(Box(70, 20));
        panel.Rect.LayoutNow();
        Assert.Equal("0 180 70 20", Describe(added, panel.Rect));
    }

    /// <summary>The <c>Shift</c> of a rectangle is added to the result of the layout. It mustn't be added again each time the layout runs.</summary>
    [Fact]
    public void ShiftIsNotAddedAgainByEachLayout()
    {
        var first = Box(50, 40);
        var panel = Show(Panel(new Row(), [first, Box(60, 30)]));
        // The row puts the box at a height of 160, and the shift makes that 175. If each of the
        // three layouts added it again, the result would be 205.
        first.Rect.Shift = new(0, 15);
        for (int i = 0; i < 3; i++)
        {
            // Nothing else changes between the frames, so the layout has to be requested by hand.
            first.Rect.Changed(Dirty.Layout);
            _app.Frames();
        }
        Assert.Equal("0 175 50 40; 50 170 60 30", string.Join("; ", panel.Children.Select(child => Describe(child, panel.Rect))));
    }

    [Fact]
    public void MovingAnObjectMovesItsRectangle()
    {
        var box = Box(50, 40, r => r.Anchor = Anchor.TopLeft);
        var panel = Show(Panel([box]));
        _app.Frames();
        // The box starts in the top left corner with its bottom at 160. Moving it down by 10 gives
        // the 150 expected below.
        box.Object.WorldPosition += new Vector3(30, -10, 0);
        _app.Frames();
        Assert.Equal(new(30, -10), box.Rect.Position);
        Assert.Equal("30 150 50 40", Describe(box, panel.Rect));
    }

    [Theory]
    [InlineData(ScaleMatch.Mixed, 0, 2)]
    [InlineData(ScaleMatch.Mixed, 1, 1)]
    [InlineData(ScaleMatch.Mixed, .5f, 1.4142f)]
    [InlineData(ScaleMatch.Smaller, 0, 1)]
    [InlineData(ScaleMatch.Larger, 0, 2)]
    public void CanvasScaleDependsOnTheWindowsWidthAndHeight(ScaleMatch match, float heightWeight, float scale)
    {
        // The window is 1000 x 600, so the width asks for a scale of 2 and the height for 1. A
        // mixed scale with equal weights is their geometric mean, 1.4142, and not 1.5.
        var canvas = _app.Add(new Canvas { ReferenceSize = new(500, 600), ScaleMatch = match, HeightWeight = heightWeight });
        _app.Frames();
        Assert.Equal(scale, canvas.ScaleFactor, 3);
        Assert.Equal(Screen, canvas.Rect.Local.Size * canvas.ScaleFactor);

        // The scale has to survive while the window is minimised.
        _app.Minimise();
        _app.Frames(2);
        Assert.Equal(scale, canvas.ScaleFactor, 3);
    }

    /// <summary>
    /// Runs no frame, so each test decides when the first layout happens.
    /// </summary>
    UIComponent Show(UIComponent panel)
    {
        _app.Add(new Canvas { Children = [panel] });
        return panel;
    }

    static UIComponent Panel(UIComponent[] children) => new Panel { Rect = { Size = new(400, 200) }, Children = [.. children.Select(child => child.Object)] };

    /// <summary>
    /// The group becomes a component of the panel's own object, so it arranges the children without
    /// being listed among them.
    /// </summary>
    static UIComponent Panel(LayoutGroup group, UIComponent[] children)
    {
        var panel = Panel(children);
        panel.Object.Add(group);
        return panel;
    }

    /// <summary>
    /// A missing width or height becomes NaN, for boxes that get that size from their anchors or
    /// their preferred size. The extra settings are applied last and can override the size.
    /// </summary>
    static Panel Box(float? width, float? height, Action<UIRect>? more = null)
    {
        var box = new Panel { Rect = { Size = new(width ?? float.NaN, height ?? float.NaN) } };
        more?.Invoke(box.Rect);
        return box;
    }

    static string Describe(SceneObject thing, UIRect panel)
    {
        if (!thing.Active)
            return "hidden";
        var rect = thing.Rect.In(panel);
        // Counts from the panel's lower left corner instead of its origin. For the box in the
        // middle, (-50, -25) minus (-200, -100) gives 150 and 75.
        var corner = rect.Min - panel.Local.Min;
        return string.Create(CultureInfo.InvariantCulture, $"{corner.X:0.#} {corner.Y:0.#} {rect.Width:0.#} {rect.Height:0.#}");
    }
}
