using Corvane.World;

namespace Corvane.Farm;

/// <summary>A tile of lush grass. Four of them in a square form one round patch.</summary>
public sealed class GrassTile : GameTile
{
    static readonly Vector2Int[] deltas = [new(0, -1), new(1, 0), new(0, 1), new(-1, 0)];

    /// <summary>The default sprite, for tiles that aren't part of a round patch of four.</summary>
    public required TileSprite def;

    /// <summary>The sprites for the left, top, right and bottom tile of a round patch, as seen on the screen.</summary>
    public required TileSprite s00, s01, s10, s11;

    protected override IEnumerable<TileSprite> Sprites => [def, s00, s01, s10, s11];

    public override TileSprite? GetTileData(Vector2Int position, GameTileMap map)
    {
        int same = 0;
        for (int i = 0; i < deltas.Length; i++)
            if (map.GetTile(position + deltas[i]) == this)
                same |= 1 << i;
        return same switch { 3 => s00, 6 => s01, 12 => s10, 9 => s11, _ => def };
    }

    public override void RefreshTile(Vector2Int position, GameTileMap map) => map.RefreshTile(position, radius: 1);
}
