namespace Corvane.Kit;

/// <summary>The two fonts of the game. <see cref="LoadAsync"/> must finish before any text is shown.</summary>
public static class Fonts
{
    /// <summary>The font for titles, buttons and numbers, and for all labels without a font of their own.</summary>
    public static FontFace Title { get; private set; } = null!;

    /// <summary>The font for sentences.</summary>
    public static FontFace Text { get; private set; } = null!;

    static string s_language = "";

    public static async Task LoadAsync()
    {
        Title = await App.Assets.LoadAsync<FontFace>("Title");
        Text = await App.Assets.LoadAsync<FontFace>("Text");
        Text.Bold = Title;
        FontFace.Default = Title;
        Prefer(s_language);
    }

    /// <summary>Chooses which East Asian font is used first. Chinese, Japanese and Korean share characters that each writes slightly differently.</summary>
    /// <remarks>May be called before the fonts are loaded. Visible texts keep their font until they change.</remarks>
    /// <param name="language">The language as two letters, such as <c>ja</c>, <c>zh</c> or <c>ko</c>.</param>
    public static void Prefer(string language)
    {
        s_language = language;
        if (Text == null)
            return;
        string[] own = language switch
        {
            "ja" => ["MPLUSRounded1c"],
            "ko" => ["Jua", "NotoSansKR"],
            // Only this font has all common Chinese and Japanese characters. With another one first, a player's name could mix two fonts.
            _ => ["NotoSansSC"],
        };
        foreach (var font in (FontFace[])[Title, Text])
            font.Fallbacks = [.. font.Fallbacks.OrderBy(face =>
                Array.FindIndex(own, name => face.Name.StartsWith(name, StringComparison.Ordinal)) is >= 0 and var index ? index : own.Length)];
    }
}
