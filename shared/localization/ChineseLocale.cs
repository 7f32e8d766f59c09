namespace Corvane;

/// <summary>The Chinese language. <see cref="CensorString"/> rejects texts that contain a forbidden word.</summary>
public sealed class ChineseLocale : Locale
{
    static string[]? s_censorWords;

    /// <summary>The forbidden words, one in each line.</summary>
    public string censorWords = "";

    public override string? CensorString(string text)
    {
        s_censorWords ??= censorWords.ToLowerInvariant().Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries);
        string lowered = text.ToLowerInvariant();
        return s_censorWords.Any(word => lowered.Contains(word, StringComparison.Ordinal)) ? null : text;
    }
}
