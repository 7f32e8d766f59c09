namespace Corvane;

// The languages in which players can play the game. The guide for adding one is "A language" in CONTRIBUTING.md.
public partial class GlobalConfigs
{
    /// <summary>The <see cref="Locale.isoCode"/> of each language in <see cref="locales"/>: the three letters of ISO 639-2, with a capital letter.</summary>
    /// <remarks>
    /// An <see cref="LkeyStringCollection"/>, which has a text for each language, gets its keys from this list before the game has loaded the configuration.
    /// That's why the codes are also listed here.
    /// </remarks>
    public static readonly List<string> LocaleISOCodes = ["Eng", "Rus"];

    /// <summary>The language in which the game starts if the device has a language that isn't among the <see cref="locales"/>.</summary>
    public Locale? defaultLocale;

    /// <summary>The languages that players can choose in the settings.</summary>
    public Locale[] locales = [];

    /// <summary>Returns the language with the given <see cref="Locale.isoCode"/>, in upper or lower case. If there is none, returns the default.</summary>
    public Locale? GetLocale(string? lang) =>
        locales.FirstOrDefault(locale => string.Equals(locale.isoCode, lang, StringComparison.OrdinalIgnoreCase)) ?? defaultLocale;
}
