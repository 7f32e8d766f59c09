namespace Corvane.World;

/// <summary>A sprite of a tile. It is a flat model that fills one cell.</summary>
public sealed class TileSprite : AssetReferenceGameObject
{
    /// <summary>The loaded model. Null before <see cref="Load"/>, and if the sprite shows nothing.</summary>
    public Model? Model { get; private set; }

    public async Task Load() => Model ??= await this.Load<Model>();
}
