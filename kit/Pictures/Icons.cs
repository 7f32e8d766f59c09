namespace Corvane.Kit;

/// <summary>Creates images by the names of their pictures. Pointers pass through them. For the symbols of buttons, use <see cref="Glyph"/>.</summary>
public static class Icons
{
    /// <summary>One sprite from each atlas that <see cref="LoadAsync"/> loads. Loading a sprite loads its whole atlas.</summary>
    static readonly string[] SpritesOfAtlases =
    [
        "glyph-close", // glyphs
        "loading-bakery", // the loading screen
        "cash", // icons
        "bakery", // buildings, vehicles and people
    ];

    /// <summary>The share of an image's width and height that it takes up in a line of text. The rest may overlap the text.</summary>
    static readonly Vector2 InlineShare = new(.86f, .6f);

    /// <summary>Loads the atlases with glyphs, icons, the loading screen, and pictures of buildings, vehicles and people.</summary>
    public static Task LoadAsync() => Task.WhenAll(SpritesOfAtlases.Select(App.Assets.LoadAsync<Sprite>));

    /// <summary>Makes existing images show the new pictures of the same names. Call this after the game's content was replaced.</summary>
    public static void RefreshSprites()
    {
        foreach (var scene in App.Scenes.Loaded.ToArray().Prepend(App.Scenes.Persistent))
            foreach (var image in scene.All<Image>(inactive: true))
                if (image.Sprite is { IsDestroyed: true } old)
                    image.Sprite = App.Assets.Find<Sprite>(old.Name);
    }

    public static Image Image(string name, float size) => Image(App.Assets.Get<Sprite>(name), size);

    /// <summary>Creates an image of a sprite. It is invisible if the sprite is null.</summary>
    public static Image Image(Sprite? sprite, float size) =>
        new() { Sprite = sprite, Enabled = sprite != null, KeepsAspect = true, TakesPointers = false, Rect = { Size = new(size) } };

    /// <summary>Creates an image for a line of text. It is narrower than <paramref name="size"/>, because the picture's rim may overlap the text.</summary>
    public static UIComponent Inline(string name, float size) => Inline(Image(name, size));

    /// <summary>Prepares an image for a line of text.</summary>
    /// <inheritdoc cref="Inline(string, float)"/>
    internal static UIComponent Inline(Image image) => new Panel { Rect = { Size = image.Rect.Size * InlineShare }, Children = [image] };
}
