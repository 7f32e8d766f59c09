namespace Corvane;

/// <summary>Refuses texts with certain words.</summary>
public sealed class ChineseLocale : Locale
{
    static string[]? s_censorWords;

    /// <summary>One word a line.</summary>
    public string censorWords = "";

    public override string? CensorString(string text)
    {
        s_censorWords ??= censorWords.ToLowerInvariant().Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries);
        string lowered = text.ToLowerInvariant();
        return s_censorWords.Any(word => lowered.Contains(word, StringComparison.Ordinal)) ? null : text;
    }
}
