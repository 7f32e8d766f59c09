namespace Corvane.Streets;

/// <summary>The pictures of all surfaces. The shader has a list of them, and each texture coordinate of a street contains an index in this list.</summary>
sealed class SurfaceAtlas
{
    /// <summary>The length of the shader's list.</summary>
    const int MostSprites = 50;

    static readonly ShaderValueName SpritesProp = "_CityBuilderSprites";

    Sprite[] _sprites = [];
    bool _hasWarned;

    /// <summary>Logs an error if the pictures are in different textures, because the shader has only one, or if there are too many.</summary>
    public static void Check(Sprite[] sprites)
    {
        foreach (var (before, sprite) in sprites.Zip(sprites.Skip(1)))
            if (before.Texture != sprite.Texture)
                // "All pictures must be in one texture." This is for the game's designers, whose language is Russian.
                Log.Error("Все спрайты в CityBuilderConfig должны быть в одной текстуре");
        if (sprites.Length > MostSprites)
            Log.Error(
                $"CityBuilderConfig has {sprites.Length} pictures, but the shader supports only {MostSprites}. The others are replaced by the first one.");
    }

    /// <summary>Replaces the shader's list. Pictures that don't fit are left out.</summary>
    public void SetSprites(IEnumerable<Sprite> sprites)
    {
        _sprites = [.. sprites.Take(MostSprites)];
        var positions = Array.ConvertAll(_sprites, GetPosition);
        Array.Resize(ref positions, MostSprites);
        App.Graphics.Globals.Set(SpritesProp, positions);
    }

    /// <summary>Returns the index of a picture in the shader's list. If the list doesn't contain it, returns that of the first picture.</summary>
    public int GetIndex(Sprite? sprite)
    {
        int index = Array.IndexOf(_sprites, sprite);
        if (index >= 0)
            return index;
        if (!_hasWarned)
            Log.Warning("Some surfaces of the streets have no picture. They are drawn with the first one of CityBuilderConfig.");
        _hasWarned = true;
        return 0;
    }

    /// <summary>Returns the position and the size of a picture in its texture, as fractions of the texture's size.</summary>
    static Vector4 GetPosition(Sprite sprite)
    {
        // Without its edge, which would otherwise mix with the neighbouring pictures.
        var pixels = sprite.Pixels.Grow(-2);
        float width = sprite.Texture.Width, height = sprite.Texture.Height;
        return new(pixels.X / width, pixels.Y / height, pixels.Width / width, pixels.Height / height);
    }
}
