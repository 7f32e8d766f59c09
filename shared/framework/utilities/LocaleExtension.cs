namespace Corvane;

public static class LocaleExtension
{
    /// <summary>
    /// Returns the text in the given language. If that language has no translation, returns the text in the current
    /// language.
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
