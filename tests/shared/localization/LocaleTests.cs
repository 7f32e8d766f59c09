/*
 * Checks plural forms, replacements for missing texts, the choice among several texts, changes of
 * language and the censorship of words. The current locale and the placeholder locale are static
 * state of Locale and outlive a test, so a test that depends on them sets them first. The lookups
 * then go through Lkey or Locale, and TestLog captures what is reported about missing texts.
 */
namespace Corvane.Tests;

/// <summary>The collection of tests that change the language of the whole process. They run one after another.</summary>
[CollectionDefinition("Language")]
public class Language;

[Collection("Language")]
public class LocaleTests
{
    static readonly Locale English = new() { isoCode = "Eng", name = "English", locale = [Text("apple", "apple"), Text("empty", "")] };

    /// <summary>
    /// With three forms the last digits decide: 21 takes form 0 and 22 form 1, but 11, 12 and 111
    /// take form 2. With two forms only 1 itself takes form 0, so 21 takes form 1. With four forms
    /// the listed numbers all take form 0.
    /// </summary>
    [Theory]
    [InlineData(3, 0, "1 21 101")]
    [InlineData(3, 1, "2 3 4 22 104")]
    [InlineData(3, 2, "0 5 11 12 14 19 20 25 111 112 -1")]
    [InlineData(2, 0, "1")]
    [InlineData(2, 1, "0 2 21 -1")]
    [InlineData(4, 0, "1 2 5")]
    public void RussianPluralFormDependsOnTheNumber(int forms, int expected, string counts)
    {
        Locale.SetLocale(new RussianLocale());
        Assert.All(counts.Split(' ').Select(int.Parse), count => Assert.Equal(expected, Locale.GetCountableForm(count, forms)));
    }

    [Fact]
    public void MissingTextsAreReplacedAndLogged()
    {
        Locale.SetPlaceholderLocale(new() { locale = [Text("apple", "Apfel")] });
        Locale.SetLocale(new Locale { isoCode = "Rus", locale = [Text("pear", "груша")] });
        // This lookup proves that the placeholder locale can be replaced later. It must come
        // before the log is captured, or its message would be among the expected ones.
        Assert.Equal("Apfel", ((Lkey)("apple", "")).ToString());
        Locale.SetPlaceholderLocale(English);
        var log = TestLog.Capture();
        Assert.Equal("груша", ((Lkey)("pear", "")).ToString());
        Assert.Equal("apple", ((Lkey)("apple", "")).ToString());
        // An empty text in the placeholder locale counts as found and is shown. "plum" is in
        // neither locale, so its key is shown.
        Assert.Equal("", ((Lkey)("empty", "")).ToString());
        Assert.Equal("plum", ((Lkey)("plum", "")).ToString());
        Assert.Equal("", ((Lkey)"an apple").ToString());
        Assert.Equal(
            [
                "Locale Error: No translation. Lang=Rus, Key=apple, Show value=apple",
                "Locale Error: No translation. Lang=Rus, Key=empty, Show value=",
                "Locale Error: No translation. Lang=Rus, Key=plum, Show value=plum",
                "Locale Error: Key is empty. Lang=Rus, Placeholder=an apple",
            ],
            log);
    }

    [Fact]
    public void OneOfSeveralTextsForAKeyIsChosenAtRandom()
    {
        Locale.SetLocale(new Locale { locale = [Text("greeting", "Hello"), Text("greeting", "Hi"), Text("greeting", "Hey")] });
        // With three equally likely texts, 200 draws practically never miss one of them.
        var shown = Enumerable.Range(0, 200).Select(_ => Locale.GetRawLocalization("greeting", null)).Distinct();
        Assert.Equal(["Hello", "Hey", "Hi"], shown.Order());
    }

    [Fact]
    public void TextsWithValuesFollowAChangeOfLanguage()
    {
        Lkey<int> level = new("level", "Level [level]");
        var bound = level[5];
        // The value was bound before this change, and its name in the new text is [n] instead of
        // [level]. Both must not matter.
        Locale.SetLocale(new Locale { locale = [Text("level", "Level [n]!")] });
        Assert.Equal("Level 5!", bound.ToString());

        var listener = new Listener();
        Locale.Subscribe(listener);
        var russian = new RussianLocale { locale = [Text("level", "[n] [n|уровень|уровня|уровней]")] };
        Locale.SetLocale(russian);
        // Setting the same locale object again must not notify, so the listener counts one call.
        Locale.SetLocale(russian);
        Locale.Unsubscribe(listener);
        Assert.Equal(1, listener.Calls);
        Assert.Equal("5 уровней", bound.ToString());
    }

    [Fact]
    public void CensorshipIgnoresCaseAndBlankLines()
    {
        // The blank line must not become a censored word, because each text contains the empty
        // string and even "good" would be rejected.
        var chinese = new ChineseLocale { censorWords = "Bad\r\n\r\nworse" };
        Assert.Null(chinese.CensorString("so BADly"));
        Assert.Equal("good", chinese.CensorString("good"));
    }

    static Locale.LocaleItem Text(string key, string value) => new() { key = key, value = value };
}
