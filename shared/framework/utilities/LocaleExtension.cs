namespace Corvane;

public static class LocaleExtension
{
    /// <summary>
    /// Returns the text in the given language, or in the default language if the game doesn't have the given one. If the
    /// text isn't translated, returns it in the current language.
    /// </summary>
    /// <remarks>Ignores the changes that A/B tests make to texts.</remarks>
    public static string ToLocalizedString(this Lkey key, string? languageISO)
    {
        foreach (var item in GlobalConfigs.Owner?.GetLocale(languageISO)?.locale ?? [])
            if (item.key == key.key)
                return string.IsNullOrEmpty(item.value) ? key.ToString() : item.value;
        return key.ToString();
    }
}
