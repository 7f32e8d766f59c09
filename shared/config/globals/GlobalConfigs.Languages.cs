namespace Corvane;

// The languages of the game.
public partial class GlobalConfigs
{
    /// <summary>The codes of the languages for which each <see cref="LkeyStringCollection"/> has a text.</summary>
    public static readonly List<string> LocaleISOCodes = ["Eng", "Rus"];

    public Locale? defaultLocale;
    public Locale[] locales = [];

    /// <summary>The word that players type, in every language, to confirm which of two towns they keep.</summary>
    public string socialConfirm = "confirm";

    /// <summary>Returns the language with the given ISO code, or the default language if the game doesn't have that language.</summary>
    public Locale? GetLocale(string? lang) =>
        locales.FirstOrDefault(locale => string.Equals(locale.isoCode, lang, StringComparison.OrdinalIgnoreCase)) ?? defaultLocale;
}
