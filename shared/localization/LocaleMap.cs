namespace Corvane;

/// <summary>The codes that the support service uses for languages.</summary>
public sealed class LocaleMap
{
    public LocaleMapData[] locales = [];

    /// <summary>The codes for all languages that <see cref="locales"/> doesn't contain.</summary>
    public LocaleMapData defaultLanguage = new();

    public sealed class LocaleMapData
    {
        public string systemLanguage = "";
        public string isoCode3Chars = "";
        public string isoCode2Chars = "";
    }
}
