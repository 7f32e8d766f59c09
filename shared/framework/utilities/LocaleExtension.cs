namespace Corvane;

public static class LocaleExtension
{
    /// <summary>
    /// Returns the text in the given language, or in the current one if it isn't translated. A/B tests don't affect the
    /// text.
    /// </summary>
    public static string ToLocalizedString(this Lkey key, string? languageISO)
    {
        foreach (var item in GlobalConfigs.Owner?.GetLocale(languageISO)?.locale ?? [])
            if (item.key == key.key)
                return string.IsNullOrEmpty(item.value) ? key.ToString() : item.value;
        return key.ToString();
    }
}
