namespace Corvane.World;

/// <summary>A tile that always shows the same sprite.</summary>
public sealed class SimpleTile : GameTile
{
    public required TileSprite sprite;

    protected override IEnumerable<TileSprite> Sprites => [sprite];

    public override TileSprite? GetTileData(Vector2Int position, GameTileMap map) => sprite;
}
