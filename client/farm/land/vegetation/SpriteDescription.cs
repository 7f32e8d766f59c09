namespace Corvane.Farm;

/// <summary>One of the sprites of a wild plant, and its size.</summary>
public sealed class SpriteDescription
{
    public required AssetReferenceSprite sprite;

    public AssetReferenceSprite? shadow;

    /// <summary>The size on the ground: the number of cells that 1000 pixels of the sprite cover.</summary>
    public float scale = 1;

    /// <summary>The loaded sprite. Null until <see cref="Load"/> has completed.</summary>
    public Sprite? Picture { get; private set; }

    public async Task Load() => Picture = await sprite.Load();
}
