/*
 * Draws labels in several scripts, sizes and styles on a plain page, saves the picture and looks
 * for dark pixels in it. The test builds a column of twelve labels and three separate ones, and
 * Show puts them over a background that fills the canvas. After the screenshot, HasInk searches
 * strips of each label's rectangle, so a script whose glyphs are missing at some part of the line
 * is noticed.
 */
using Engine.Testing;

namespace Engine.Tests.UI;

/// <summary>Draws text on a page. The test checks some pixels and saves the picture, so that developers can look at it.</summary>
public sealed class PictureTests : IClassFixture<GameFonts>, IDisposable
{
    static readonly Color Paper = Color.Hex(0xFFF6E3), Cocoa = Color.Hex(0x5B3A22);

    /// <summary>
    /// Drawing stays switched on here, because the test reads pixels.
    /// </summary>
    readonly TestApp _app = TestApp.Start();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void TextInFiveScriptsIsDrawnOverItsWholeWidth()
    {
        var column = new Panel { With = [new Column { Gap = 4 }], Rect = { Anchor = Anchor.TopLeft, Position = new(20, -10) } };
        foreach (int size in (int[])[14, 18, 24, 40])
            foreach (string text in (string[])["AVATAR Toffee WAVE To. 12,450", "Пшеница: урожай готов", "小麦を収穫する 收获小麦 밀 수확"])
                column.Object.AddChild(new Label { Text = text, FontSize = size, Color = Cocoa });
        // The label with the ellipsis has to stay last, because the final check takes it from the
        // end of this array.
        Label[] others =
        [
            new()
            {
                Text = "Harvest wheat, bake <b>bread</b> and send the <color=#E2574C>ship</color> before sunset. Пшеница растёт две минуты, затем её можно собрать. 小麦は二分で育ちます。収穫したら、パン屋でパンを焼きましょう！船は日没までに出ます。",
                Wraps = true, FontSize = 18, Color = Cocoa, Align = new(0, 1),
                Rect = { Anchor = Anchor.BottomLeft, Position = new(20, 20), Size = new(380, 220) },
            },
            new()
            {
                Text = "Level up! Уровень 12 等级", FontSize = 44, Outline = (Cocoa, 4.4f), Shadow = (Cocoa, new(0, -3)),
                Rect = { Anchor = Anchor.Bottom, Position = new(100, 170) },
            },
            new()
            {
                Text = "Too long for its place", FontSize = 24, Color = Cocoa, Overflow = TextOverflow.Ellipsis,
                Rect = { Anchor = Anchor.Bottom, Position = new(100, 60), Size = new(200, 32) }
            },
        ];
        Show([column, .. others]);
        var picture = _app.Screenshot();
        _app.Save(picture, "text");
        // Every text must be visible over its whole width. A text that is too long mustn't continue outside its rectangle.
        foreach (var label in column.Object.AllBelow<Label>().ToArray().Concat(others))
            Assert.All([.05f, .3f, .6f, .85f], x =>
                Assert.True(HasInk(picture, label.Rect, x, x + .12f), $"{label.Text}: no text is visible at {x:P0} of the width"));
        // Looks at the area right of the shortened label, from just outside its edge to half its
        // width further.
        Assert.False(HasInk(picture, others[^1].Rect, 1.02f, 1.5f));
    }

    /// <summary>
    /// The sides are fractions of the rectangle's width, and values above 1 lie to the right of it.
    /// The strip has the full height of the rectangle, and one dark pixel is enough.
    /// </summary>
    static bool HasInk(Bitmap picture, UIRect rect, float left, float right)
    {
        var (low, high) = (rect.ScreenAt(left, 0), rect.ScreenAt(right, 1));
        // Green tells ink from paper: it is about .96 in Paper and .23 in Cocoa, so the limit of
        // .6 lies well between them.
        for (int x = (int)low.X; x < (int)high.X; x++)
            for (int y = (int)low.Y; y < (int)high.Y; y++)
                if (picture[x, y].G < .6f)
                    return true;
        return false;
    }

    /// <summary>
    /// The background is the first child, so the labels are drawn over it and the pixels between
    /// them have the colour of the paper.
    /// </summary>
    void Show(UIComponent[] children) => _app.Add(new Canvas
    {
        Children = [new Image { Color = Paper, Rect = { Anchor = Anchor.Fill, Margins = 0 } }, .. children.Select(child => child.Object)],
    });
}
