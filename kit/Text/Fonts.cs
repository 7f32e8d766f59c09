namespace Corvane.Kit;

/// <summary>The two faces of the game. <see cref="LoadAsync"/> comes before the first text.</summary>
public static class Fonts
{
    /// <summary>Titles, buttons and numbers. Also that of labels which name none.</summary>
    public static FontFace Title { get; private set; } = null!;

    /// <summary>Sentences.</summary>
    public static FontFace Text { get; private set; } = null!;

    public static async Task LoadAsync()
    {
        Title = await App.Assets.LoadAsync<FontFace>("Title");
        Text = await App.Assets.LoadAsync<FontFace>("Text");
        Text.Bold = Title;
        FontFace.Default = Title;
    }

    /// <summary>Chinese, Japanese and Korean share characters that each writes a little differently: the language's own face is asked first. Texts shown already stay as they are.</summary>
    /// <param name="language">Two letters: <c>ja</c>, <c>zh</c>, <c>ko</c> or any other.</param>
    public static void Prefer(string language)
    {
        string[] own = language switch
        {
            "zh" => ["NotoSansSC"],
            "ko" => ["Jua", "NotoSansKR"],
            _ => ["MPLUSRounded1c"],
        };
        foreach (var font in (FontFace[])[Title, Text])
            font.Fallbacks = [.. font.Fallbacks.OrderBy(face => Array.FindIndex(own, name => face.Name.StartsWith(name, StringComparison.Ordinal)) is >= 0 and var place ? place : own.Length)];
    }
}
