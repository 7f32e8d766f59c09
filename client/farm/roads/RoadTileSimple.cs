using Corvane.World;

namespace Corvane.Farm;

/// <summary>A tile on which the player can build a road. It shows that road, or nothing.</summary>
public sealed class RoadTileSimple : GameTile
{
    public required AssetReferenceScriptableObject roadTile;

    internal GameTile Road { get; set; } = null!;

    public override TileSprite? GetTileData(Vector2Int position, GameTileMap map) => Road.GetTileData(position, map);

    public override void RefreshTile(Vector2Int position, GameTileMap map) => Road.RefreshTile(position, map);

    protected override async Task Load() => Road = await Load(roadTile.guid);
}
