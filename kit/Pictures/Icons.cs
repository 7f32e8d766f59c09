namespace Corvane.Kit;

/// <summary>Pictures by name. Sizes: 46 in text, 84 in counters, 96 to 124 in tiles, 212 in the shop.</summary>
public static class Icons
{
    /// <summary>Opens the atlases: signs, the loading screen, icons, and pictures of buildings, vehicles and people.</summary>
    public static Task LoadAsync() => Task.WhenAll(new[] { "glyph-close", "loading-bakery", "cash", "bakery" }.Select(App.Assets.LoadAsync<Sprite>));

    /// <summary>For a change of content while something is on the screen: it shows the new pictures of the same names.</summary>
    public static void Renew()
    {
        foreach (var scene in App.Scenes.Loaded.ToArray().Prepend(App.Scenes.Persistent))
            foreach (var image in scene.All<Image>(inactive: true))
                if (image.Sprite is { IsDestroyed: true } old)
                    image.Sprite = App.Assets.Find<Sprite>(old.Name);
    }

    public static Image Image(string name, float size) =>
        new() { Sprite = App.Assets.Get<Sprite>(name), KeepsAspect = true, TakesPointers = false, Rect = { Size = new(size) } };

    /// <summary>In a line of text: takes less room than it shows, because stickers have a wide rim.</summary>
    public static UIComponent Inline(string name, float size) =>
        new Panel { Rect = { Size = new(size * .86f, size * .6f) }, Children = [Image(name, size)] };
}
