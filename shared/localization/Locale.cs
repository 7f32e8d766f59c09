namespace Corvane;

/// <summary>One language: its texts, and how it chooses the form of a word that goes with a number.</summary>
public class Locale
{
    /// <summary>A text by its key. A key that stands several times has alternatives.</summary>
    public struct LocaleItem
    {
        public string key;
        public string value;
    }

    /// <summary>The name by which settings and saved choices know the language.</summary>
    public string isoCode = "";

    public string isoCode2Chars = "";

    /// <summary>Needs the text sizes of Asian scripts.</summary>
    public bool isAsian;

    /// <summary>Shown as it stands in the list of languages.</summary>
    public string name = "";

    public LocaleItem[] locale = [];
}
