namespace Corvane;

/// <summary>The codes that the support service uses for languages.</summary>
public sealed class LocaleMap
{
    public LocaleMapData[] locales = [];

    /// <summary>The codes to use if <see cref="locales"/> doesn't contain the language.</summary>
    public LocaleMapData defaultLanguage = new();

    public sealed class LocaleMapData
    {
        public string systemLanguage = "";
        public string isoCode3Chars = "";
        public string isoCode2Chars = "";
    }
}
