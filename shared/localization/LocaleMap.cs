namespace Corvane;

/// <summary>What the support service calls the languages.</summary>
public sealed class LocaleMap
{
    public LocaleMapData[] locales = [];

    /// <summary>For every language that isn't listed.</summary>
    public LocaleMapData defaultLanguage = new();

    /// <summary>The two letters of a language, given as its device calls it or by its three letters.</summary>
    public string GetCode2(string language) =>
        (locales.FirstOrDefault(row => row.systemLanguage == language || row.isoCode3Chars.Equals(language, StringComparison.OrdinalIgnoreCase))
            ?? defaultLanguage).isoCode2Chars;

    public sealed class LocaleMapData
    {
        public string systemLanguage = "";
        public string isoCode3Chars = "";
        public string isoCode2Chars = "";
    }
}
