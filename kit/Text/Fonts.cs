namespace Corvane.Kit;

/// <summary>The two fonts of the game. <see cref="LoadAsync"/> must finish before any text is shown.</summary>
public static class Fonts
{
    /// <summary>The font for titles, buttons and numbers, and for all labels without a font of their own.</summary>
    public static FontFace Title { get; private set; } = null!;

    /// <summary>The font for sentences.</summary>
    public static FontFace Text { get; private set; } = null!;

    public static async Task LoadAsync()
    {
        Title = await App.Assets.LoadAsync<FontFace>("Title");
        Text = await App.Assets.LoadAsync<FontFace>("Text");
        Text.Bold = Title;
        FontFace.Default = Title;
    }

    /// <summary>Chooses which East Asian font is used first. Chinese, Japanese and Korean share characters that each writes slightly differently.</summary>
    /// <remarks>Texts that are already visible don't change.</remarks>
    /// <param name="language">The language as two letters, such as <c>ja</c>, <c>zh</c> or <c>ko</c>.</param>
    public static void Prefer(string language)
    {
        string[] own = language switch
        {
            "zh" => ["NotoSansSC"],
            "ko" => ["Jua", "NotoSansKR"],
            _ => ["MPLUSRounded1c"],
        };
        foreach (var font in (FontFace[])[Title, Text])
            font.Fallbacks = [.. font.Fallbacks.OrderBy(face =>
                Array.FindIndex(own, name => face.Name.StartsWith(name, StringComparison.Ordinal)) is >= 0 and var index ? index : own.Length)];
    }
}
