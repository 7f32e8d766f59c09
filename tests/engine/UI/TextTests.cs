namespace Engine.Tests.UI;

/// <summary>Tests which glyphs a text consists of, and where its lines end.</summary>
public sealed class TextTests : IClassFixture<GameFonts>
{
    /// <summary>The ID of the glyph that fonts show for characters that they don't contain.</summary>
    const int MissingGlyph = 0;

    /// <param name="text">The text to break into lines.</param>
    /// <param name="width">Another text, whose width is the maximum width of a line.</param>
    /// <param name="lines">The expected lines, separated by vertical bars.</param>
    [Theory]
    // Lines end after spaces, and after a hyphen between letters.
    [InlineData("Harvest wheat and bake", "MMMMMMM", "Harvest |wheat and |bake")]
    [InlineData("Sky-blue roof, -5 coins", "MMMM", "Sky-|blue |roof, |-5 |coins")]
    // Russian words of one or two letters stay on one line with the next word, if both fit into it. Units after a number, such as "ч", don't.
    [InlineData("12,450 монет", "MMMMM", "12,450 |монет")]
    [InlineData("Пшеница растёт две минуты", "MMMMMMM", "Пшеница |растёт две |минуты")]
    [InlineData("Хлеб для всех и молоко", "MMMMMMMMM", "Хлеб для всех |и молоко")]
    [InlineData("в 12 ч утра", "MMMMM", "в 12 ч |утра")]
    [InlineData("Хлеб и молоко.", "молоко.", "Хлеб |и |молоко.")]
    [InlineData("Хлеб и в молоке.", "в молоке.", "Хлеб |и |в молоке.")]
    // Chinese and Japanese lines can end after each character, but none begins with a closing mark or a length mark.
    [InlineData("船は日没までに出ます。", "船船船船船", "船は日没ま|でに出ま|す。")]
    [InlineData("今日はパーティー！", "船船船船", "今日は|パー|ティー！")]
    [InlineData("「小麦」を収穫", "船船船船船", "「小麦」を|収穫")]
    [InlineData("收获小麦，然后烤面包。", "船船船船", "收获小|麦，然后|烤面包。")]
    // Korean lines end after spaces.
    [InlineData("밀을 수확하고 빵을 구워요", "船船船船船", "밀을 |수확하고 |빵을 구워요")]
    // A word that is wider than a line is cut.
    [InlineData("Donaudampfschifffahrt", "MMMMMM", "Donaudam|pfschifffah|rt")]
    // The text itself can contain line breaks.
    [InlineData("two\nlines<br>three", "MMMMMMM", "two|lines|three")]
    public void TextWrapsByTheRulesOfItsScript(string text, string width, string lines)
    {
        var shaped = Shape(text);
        var broken = new TextLines();
        // Slightly wider, so that a text of exactly this width fits despite rounding errors.
        broken.Break(shaped, GetWidth(Shape(width)) * 1.01f);
        Assert.Equal(lines, string.Join('|', broken.Lines.ToArray().Select(line => GetText(shaped, line))));
    }

    [Fact]
    public void FontsContainTheLettersOfEveryScript()
    {
        var shaped = Shape("Wheat żółć Пшеница ї 小麦を収穫 收获 밀 수확 뷁");
        Assert.DoesNotContain(shaped.Glyphs.ToArray(), glyph => glyph.Id == MissingGlyph);
    }

    /// <summary>Players' names can contain letters that no font has, such as Arabic ones.</summary>
    [Fact]
    public void CharactersThatNoFontContainsAreLeftOut()
    {
        const string Unknown = "\U000F0000";
        var glyphs = Shape($"a{Unknown} b{Unknown}\uFE0Fc{Unknown}").Glyphs.ToArray();
        int[] visible = [.. glyphs.Where(glyph => glyph.Advance > 0).Select(glyph => glyph.Character)];
        // The indices of "a", the space, "b" and "c". Each unknown character takes up two indices.
        Assert.Equal([0, 3, 4, 8], visible);
        Assert.DoesNotContain(glyphs, glyph => glyph.Id == MissingGlyph);
    }

    [Fact]
    public void LettersAreKernedEvenIfTheirColoursDiffer()
    {
        float pair = GetWidth(Shape("AV"));
        Assert.True(pair < GetWidth(Shape("A")) + GetWidth(Shape("V")) - .02f);
        Assert.Equal(pair, GetWidth(Shape("A<color=#FF0000>V</color>")), 4);
    }

    /// <param name="source">The text with tags.</param>
    /// <param name="text">The text without the tags.</param>
    /// <param name="styles">The expected styles, each with the index of its first character.</param>
    [Theory]
    [InlineData("a<b>b</b>c", "abc", "0; 1 bold; 2")]
    [InlineData("<color=#FF000080>a</color>", "a", "0 FF000080; 1")]
    [InlineData("<color=yellow>a<color=#00FF00>b</color>c", "abc", "0 FFFF00FF; 1 00FF00FF; 2 FFFF00FF")]
    [InlineData("1 < 2 > 0 <3 </b> <color=#12>", "1 < 2 > 0 <3 </b> <color=#12>", "0")]
    [InlineData("a<br>b<", "a\nb<", "0")]
    public void KnownTagsAreReadAndOthersStayInTheText(string source, string text, string styles)
    {
        var rich = new RichText();
        rich.Read(source, hasTags: true);
        Assert.Equal(text, rich.Text.ToString());
        Assert.Equal(styles, string.Join("; ", rich.Styles.ToArray().Select(Describe)));
        rich.Read(source, hasTags: false);
        Assert.Equal(source, rich.Text.ToString());
    }

    static ShapedText Shape(string text)
    {
        var shaped = new ShapedText();
        shaped.Shape(text, hasTags: true, FontFace.Default);
        return shaped;
    }

    /// <summary>Returns the width of a text in one line, for a font size of 1.</summary>
    static float GetWidth(ShapedText text) => text.Glyphs.ToArray().Sum(glyph => glyph.Advance);

    static string GetText(ShapedText text, TextLine line)
    {
        if (line.Start == line.End)
            return "";
        int end = line.End < text.Glyphs.Length ? text.Glyphs[line.End].Character : text.Rich.Text.Length;
        return text.Rich.Text[text.Glyphs[line.Start].Character..end].ToString();
    }

    /// <summary>Returns the index at which a style begins, followed by "bold" and the colour in hexadecimal, if it has them.</summary>
    static string Describe(TextStyle style)
    {
        string bold = style.Bold ? " bold" : "";
        string color = style.Color is { } value ? $" {Hex(value.R)}{Hex(value.G)}{Hex(value.B)}{Hex(value.A)}" : "";
        return $"{style.Start}{bold}{color}";

        static string Hex(float channel) => ((int)(channel * 255 + .5f)).ToString("X2");
    }
}
