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
}
