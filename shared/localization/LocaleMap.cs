namespace Corvane;

/// <summary>What the support service calls the languages.</summary>
public sealed class LocaleMap
{
    public LocaleMapData[] locales = [];

    /// <summary>For every language that isn't listed.</summary>
    public LocaleMapData defaultLanguage = new();

    public sealed class LocaleMapData
    {
        public string systemLanguage = "";
        public string isoCode3Chars = "";
        public string isoCode2Chars = "";
    }
}
