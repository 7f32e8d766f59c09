/*
 * Passes templates and values to LParamStringBuilder.Build and compares the finished text, with
 * and without markup. Plural forms depend on the current language, which is static, so the
 * constructor sets a plain Locale before each test. The last test takes the longer way through
 * Lkey and a locale, where one text is the value of another.
 */
namespace Corvane.Tests;

/// <summary>Checks how values and markup are inserted into texts.</summary>
[Collection("Language")]
public class TemplateTests
{
    static readonly Vector4 NoColor = default;

    public TemplateTests() => Locale.SetLocale(new Locale());

    /// <summary>
    /// A single number fills each bracket whatever its name, so "[a][b]" gives "55". If there is
    /// only one plural form, it is used for 5 as well, and an unclosed bracket stays plain text.
    /// </summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("Level [level] is required", "Level 5 is required")]
    [InlineData("[a][b]", "55")]
    [InlineData("] | *plain*", "] | *plain*")]
    [InlineData("open [bracket", "open [bracket")]
    [InlineData("[n|one|many]", "many")]
    [InlineData("[n|only]!", "only!")]
    [InlineData("[n|]", "")]
    public void NumberIsInsertedIntoAText(string template, string expected) =>
        Assert.Equal(expected, LParamStringBuilder.Build(template, 5, markup: false, NoColor));

    /// <summary>
    /// The color (1, -1, 0.5, 2) is limited to the range from 0 to 1 and becomes FF, 00, 80, FF. A
    /// lone asterisk stays as it is, and bold text in a plural form ends up inside the color tag.
    /// </summary>
    [Theory]
    [InlineData("a *bold* word", true, "a <b>bold</b> word")]
    [InlineData("2 * 3 [n|one|many]", true, "2 * 3 <color=#FF0080FF>many</color>")]
    [InlineData("[n] of [n|one|*many*]", true, "<color=#FF0080FF>5</color> of <color=#FF0080FF><b>many</b></color>")]
    [InlineData("[n]", false, "5")]
    public void MarkupAndValuesAreFormatted(string template, bool markup, string expected) =>
        Assert.Equal(expected, LParamStringBuilder.Build(template, 5, markup, new(1, -1, .5f, 2)));

    [Fact]
    public void ValuesOfTuplesObjectsAndDictionariesAreInserted()
    {
        // Tuples are read by position, so [1] gives 3 and [0] gives "apples".
        Assert.Equal("+3 apples", LParamStringBuilder.Build("+[1] [0]", ("apples", 3), false, NoColor));
        Assert.Equal("1.5 one", LParamStringBuilder.Build("[n] [n|one|many]", 1.5f, false, NoColor));
        // 3725 seconds are 1 hour, 2 minutes and 5 seconds.
        Assert.Equal("01:02:05", LParamStringBuilder.Build("[HH]:[MM]:[SS]", new Duration(3725).GetFormatter(), false, NoColor));
        Assert.Equal("b ", LParamStringBuilder.Build("[a] [c]", new Dictionary<string, string> { ["a"] = "b" }, false, NoColor));

        var log = TestLog.Capture();
        // A name that can't be resolved is shown in place of its value and logged, once for each
        // bracket.
        Assert.Equal("name missing", LParamStringBuilder.Build("[name] [missing]", ("a", "b"), false, NoColor));
        Assert.Equal("missing", LParamStringBuilder.Build("[missing]", new Duration(1), false, NoColor));
        Assert.Equal(
            [
                "Cannot parse arg template name as int for tuple",
                "Cannot parse arg template missing as int for tuple",
                "Object of type Duration does not have gettable member named missing",
            ],
            log);
    }

    [Fact]
    public void TextInsideAnotherTextKeepsItsOwnValue()
    {
        Lkey<int> inner = new("inner", null);
        Lkey<LString> outer = new("outer", null);
        // Both templates are filled separately: [n] belongs to the inner text and takes 1, and the
        // finished "<1>" then replaces both [text] brackets.
        Locale.SetLocale(new Locale { locale = [new() { key = "inner", value = "<[n]>" }, new() { key = "outer", value = "a [text] b [text]" }] });
        Assert.Equal("a <1> b <1>", outer[inner[1]].ToString());
    }
}
