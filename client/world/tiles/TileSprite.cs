namespace Corvane.World;

/// <summary>A picture of a tile: a flat model that fills a cell.</summary>
public sealed class TileSprite : AssetReferenceGameObject
{
    /// <summary>Null before it is loaded, and for a picture of nothing.</summary>
    public Model? Model { get; private set; }

    public async Task Load() => Model ??= await this.Load<Model>();
}
