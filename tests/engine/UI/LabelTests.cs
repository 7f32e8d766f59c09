/*
 * Checks the font size, line count and width that labels arrive at, and that showing an unchanged
 * text again allocates nothing. Most tests pass a label to Show, which puts it on a new canvas and
 * runs a frame, and read the results after that. The expected numbers depend on the default font,
 * which the GameFonts fixture sets.
 */
using Engine.Testing;

namespace Engine.Tests.UI;

/// <summary>Tests how labels choose their font size and their lines.</summary>
public sealed class LabelTests : IClassFixture<GameFonts>, IDisposable
{
    const string LongWord = "Donaudampfschifffahrtsgesellschaft";

    readonly TestApp _app = TestApp.Start(new() { Draws = false });

    public void Dispose() => _app.Dispose();

    [Fact]
    public void LongWordShrinksUntilItFits()
    {
        var label = Show(new Label { Text = LongWord, FontSize = 40, MinFontSize = 20, Rect = { Size = new(460, 60) } });
        Assert.InRange(label.FittedFontSize, 20, 39);
        // The measured width is for the full font size, so it is scaled down: 600 at size 40
        // becomes 450 at a fitted size of 30. The lower bound of 445 catches a label that shrinks
        // more than it must.
        float shownWidth = label.Measure().X * label.FittedFontSize / label.FontSize;
        Assert.InRange(shownWidth, 445, 460.6f);
    }

    [Fact]
    public void TextDoesntShrinkBelowItsMinimum()
    {
        var label = Show(new Label { Text = LongWord, FontSize = 40, MinFontSize = 20, Rect = { Size = new(50, 60) } });
        Assert.Equal(20, label.FittedFontSize);
    }

    [Fact]
    public void WrappedTextShrinksUntilAllLinesFit()
    {
        const string Text = "Almost there, a few things are still missing";
        var label = Show(new Label { Text = Text, FontSize = 40, MinFontSize = 10, Wraps = true, Rect = { Size = new(300, 100) } });
        // Fewer lines allow a larger font, so the test checks the height of all lines together
        // instead of one exact size.
        float shownHeight = label.LineCount * label.FittedFontSize * label.LineSpacing;
        Assert.InRange(shownHeight, 60, 100.6f);
    }

    /// <summary>A line ends after a short word only if the text can't shrink enough.</summary>
    [Fact]
    public void ShortWordStaysWithTheNextOne()
    {
        var label = Show(new Label { Text = "в библиотеке", FontSize = 40, MinFontSize = 20, Wraps = true, Rect = { Size = new(220, 120) } });
        Assert.Equal(1, label.LineCount);
    }

    [Fact]
    public void LabelWithAMaximumWidthFitsEachNewText()
    {
        const float MaxWidth = 300;
        // One label shows all four texts in turn. Going from three lines back to two and one
        // proves that nothing of the longer text's layout remains.
        var label = Show(new Label { Wraps = true, MaxWidth = MaxWidth });
        AssertLines(1, "Bread");
        AssertLines(3, "Almost there, a few things are still missing");
        AssertLines(2, "Почти готово, кое-чего не хватает");
        AssertLines(1, "Хлеб");

        void AssertLines(int expected, string text)
        {
            label.Text = text;
            _app.Frames();
            Assert.Equal(expected, label.LineCount);
            Assert.Equal(label.Measure(MaxWidth).X, label.Rect.Width, .1f);
        }
    }

    /// <summary>Players' names can be in Hebrew, whose glyphs are in the reverse order.</summary>
    [Fact]
    public void HebrewNameFitsIntoALine()
    {
        var label = new Label { Text = "שלום" };
        // Four letters are at most four font sizes wide. The lower bound catches a width that is
        // zero or negative.
        Assert.InRange(label.Measure().X, 1, 4 * label.FontSize);
    }

    [Fact]
    public void CountdownAllocatesNoMemoryWhileItsTextStays()
    {
        var label = Show(new Label());
        // This first call sets the text, and the frames below finish the work it causes. The
        // measured loop then covers only calls that change nothing.
        label.Show($"{5}:{7:00} {"left"}");
        Assert.Equal("5:07 left", label.Text);
        _app.Frames(3);

        Assert.Equal(0, Allocations.Measure(() =>
        {
            for (int i = 0; i < 100; i++)
                label.Show($"{5}:{7:00} {"left"}");
        }));
    }

    Label Show(Label label)
    {
        _app.Add(new Canvas { Children = [label] });
        _app.Frames();
        return label;
    }
}
