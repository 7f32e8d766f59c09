namespace Corvane.Farm;

/// <summary>One of the looks of a wild plant.</summary>
public sealed class SpriteDescription
{
    public required AssetReferenceSprite sprite;

    /// <summary>A picture of its shadow.</summary>
    public AssetReferenceSprite? shadow;

    /// <summary>How large it is: a picture of 1000 pixels takes so many cells.</summary>
    public float scale = 1;

    /// <summary>None until <see cref="Load"/> has ended.</summary>
    public Sprite? Picture { get; private set; }

    public async Task Load() => Picture = await sprite.Load();
}
