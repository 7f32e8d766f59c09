using Engine.Testing;

namespace Engine.Tests.UI;

public sealed class TextTests : IClassFixture<GameFonts>
{
    /// <param name="text">The text to break into lines.</param>
    /// <param name="width">Another text, whose width is the maximum width of a line.</param>
    /// <param name="lines">The expected lines, separated by vertical bars.</param>
    [Theory]
    [InlineData("Harvest wheat and bake", "MMMMMMM", "Harvest |wheat and |bake")]
    [InlineData("Sky-blue roof, -5 coins", "MMMM", "Sky-|blue |roof, |-5 |coins")]
    [InlineData("12,450 монет", "MMMMM", "12,450 |монет")]
    [InlineData("Пшеница растёт две минуты", "MMMMMMM", "Пшеница |растёт две |минуты")]
    [InlineData("Хлеб для всех и молоко", "MMMMMMMMM", "Хлеб для всех |и молоко")]
    [InlineData("в 12 ч утра", "MMMMM", "в 12 ч |утра")]
    [InlineData("Хлеб и молоко.", "молоко.", "Хлеб |и |молоко.")]
    [InlineData("Хлеб и в молоке.", "в молоке.", "Хлеб |и |в молоке.")]
    [InlineData("船は日没までに出ます。", "船船船船船", "船は日没ま|でに出ま|す。")]
    [InlineData("今日はパーティー！", "船船船船", "今日は|パー|ティー！")]
    [InlineData("「小麦」を収穫", "船船船船船", "「小麦」を|収穫")]
    [InlineData("收获小麦，然后烤面包。", "船船船船", "收获小|麦，然后|烤面包。")]
    [InlineData("밀을 수확하고 빵을 구워요", "船船船船船", "밀을 |수확하고 |빵을 구워요")]
    [InlineData("Donaudampfschifffahrt", "MMMMMM", "Donaudam|pfschifffah|rt")]
    [InlineData("two\nlines<br>three", "MMMMMMM", "two|lines|three")]
    public void TextWrapsByTheRulesOfItsScript(string text, string width, string lines)
    {
        var shaped = new ShapedText();
        shaped.Shape(width, false, FontFace.Default);
        float room = shaped.Glyphs.ToArray().Sum(glyph => glyph.Advance) * 1.01f;

        shaped.Shape(text, true, FontFace.Default);
        var cut = new TextLines();
        cut.Break(shaped, room);
        Assert.Equal(lines, string.Join('|', cut.Lines.ToArray().Select(line => TextOf(shaped, line))));
    }

    [Fact]
    public void FontsContainTheLettersOfEveryScript()
    {
        var shaped = new ShapedText();
        shaped.Shape("Wheat żółć Пшеница ї 小麦を収穫 收获 밀 수확 뷁", false, FontFace.Default);
        Assert.DoesNotContain(shaped.Glyphs.ToArray(), glyph => glyph.Id == 0);
    }

    /// <summary>Players' names can contain letters that no font has, such as Arabic ones.</summary>
    [Fact]
    public void CharactersThatNoFontContainsAreLeftOut()
    {
        var shaped = new ShapedText();
        shaped.Shape("a\U000F0000 b\U000F0000\uFE0Fc\U000F0000", false, FontFace.Default);
        Assert.Equal([0, 3, 4, 8], shaped.Glyphs.ToArray().Where(glyph => glyph.Advance > 0).Select(glyph => glyph.Character));
        Assert.DoesNotContain(shaped.Glyphs.ToArray(), glyph => glyph.Id == 0);
    }

    /// <summary>Players' names can be in Hebrew, whose glyphs are in the reverse order.</summary>
    [Fact]
    public void HebrewNameFitsIntoALine()
    {
        var label = new Label { Text = "שלום" };
        Assert.InRange(label.Measure().X, 1, 4 * label.FontSize);
    }

    [Fact]
    public void LettersAreKerned()
    {
        float Width(string text)
        {
            var shaped = new ShapedText();
            shaped.Shape(text, false, FontFace.Default);
            return shaped.Glyphs.ToArray().Sum(glyph => glyph.Advance);
        }
        Assert.True(Width("AV") < Width("A") + Width("V") - .02f);
        // Letters are also kerned if their colours differ.
        var colored = new ShapedText();
        colored.Shape("A<color=#FF0000>V</color>", true, FontFace.Default);
        Assert.Equal(Width("AV"), colored.Glyphs.ToArray().Sum(glyph => glyph.Advance), 4);
    }

    [Theory]
    [InlineData("a<b>b</b>c", "abc", "0; 1 bold; 2")]
    [InlineData("<color=#FF000080>a</color>", "a", "0 FF000080; 1")]
    [InlineData("<color=yellow>a<color=#00FF00>b</color>c", "abc", "0 FFFF00FF; 1 00FF00FF; 2 FFFF00FF")]
    [InlineData("1 < 2 > 0 <3 </b> <color=#12>", "1 < 2 > 0 <3 </b> <color=#12>", "0")]
    [InlineData("a<br>b<", "a\nb<", "0")]
    public void KnownTagsAreReadAndOthersStayInTheText(string source, string text, string styles)
    {
        var rich = new RichText();
        rich.Read(source, true);
        Assert.Equal(text, rich.Text.ToString());
        Assert.Equal(styles, string.Join("; ", rich.Styles.ToArray().Select(style =>
            $"{style.Start}{(style.Bold ? " bold" : "")}{(style.Color is { } color ? $" {Hex(color.R)}{Hex(color.G)}{Hex(color.B)}{Hex(color.A)}" : "")}")));
        rich.Read(source, false);
        Assert.Equal(source, rich.Text.ToString());
    }

    [Fact]
    public void LabelsShrinkUntilTheyFit()
    {
        using var app = TestApp.Start(new() { Draws = false });
        var label = new Label { Text = "Donaudampfschifffahrtsgesellschaft", FontSize = 40, MinFontSize = 20, Rect = { Size = new(460, 60) } };
        var wrapped =
            new Label { Text = "Almost there, a few things are still missing", FontSize = 40, MinFontSize = 10, Wraps = true, Rect = { Size = new(300, 100) } };
        var tiny = new Label { Text = "Donaudampfschifffahrtsgesellschaft", FontSize = 40, MinFontSize = 20, Rect = { Size = new(50, 60) } };
        // A line ends after a short word only if the text can't shrink enough.
        var shortWord = new Label { Text = "в библиотеке", FontSize = 40, MinFontSize = 20, Wraps = true, Rect = { Size = new(220, 120) } };
        app.Add(new Canvas { Children = [label, wrapped, tiny, shortWord] });
        app.Frames();

        Assert.InRange(label.FittedFontSize, 20, 39);
        Assert.InRange(label.Measure().X * label.FittedFontSize / 40, 445, 460.6f);
        Assert.InRange(wrapped.LineCount * wrapped.FittedFontSize * wrapped.LineSpacing, 60, 100.6f);
        Assert.Equal(20, tiny.FittedFontSize);
        Assert.Equal(1, shortWord.LineCount);
    }

    [Fact]
    public void LabelWithAMaximumWidthFitsEachNewText()
    {
        using var app = TestApp.Start(new() { Draws = false });
        var label = new Label { Wraps = true, MaxWidth = 300 };
        app.Add(new Canvas { Children = [label] });
        foreach (var (text, lines) in new[]
        {
            ("Bread", 1),
            ("Almost there, a few things are still missing", 3),
            ("Почти готово, кое-чего не хватает", 2),
            ("Хлеб", 1)
        })
        {
            label.Text = text;
            app.Frames();
            Assert.Equal(lines, label.LineCount);
            Assert.Equal(label.Measure(300).X, label.Rect.Width, .1f);
        }
    }

    [Fact]
    public void CountdownAllocatesNoMemoryWhileItsTextStays()
    {
        using var app = TestApp.Start(new() { Draws = false });
        var label = new Label();
        app.Add(new Canvas { Children = [label] });
        label.Show($"{5}:{7:00} {"left"}");
        Assert.Equal("5:07 left", label.Text);
        app.Frames(3);

        Assert.Equal(0, Allocations.Measure(() =>
        {
            for (int i = 0; i < 100; i++)
                label.Show($"{5}:{7:00} {"left"}");
        }));
    }

    static string TextOf(ShapedText text, TextLine line)
    {
        if (line.Start == line.End)
            return "";
        int end = line.End < text.Glyphs.Length ? text.Glyphs[line.End].Character : text.Rich.Text.Length;
        return text.Rich.Text[text.Glyphs[line.Start].Character..end].ToString();
    }

    static string Hex(float channel) => ((int)(channel * 255 + .5f)).ToString("X2");
}
