namespace Corvane;

public static class LocaleExtension
{
    /// <summary>The text of a key in a given language; where that has none, in the current one. It is the same for all players.</summary>
    public static string ToLocalizedString(this Lkey key, string? languageISO)
    {
        foreach (var item in GlobalConfigs.Owner?.GetLocale(languageISO)?.locale ?? [])
            if (item.key == key.key)
                return string.IsNullOrEmpty(item.value) ? key.ToString() : item.value;
        return key.ToString();
    }
}
