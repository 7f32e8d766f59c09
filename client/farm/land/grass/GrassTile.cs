using Corvane.World;

namespace Corvane.Farm;

/// <summary>Lush grass. Four tiles in a square grow together to one round patch.</summary>
public sealed class GrassTile : GameTile
{
    static readonly Vector2Int[] deltas = [new(0, -1), new(1, 0), new(0, 1), new(-1, 0)];

    /// <summary>Elsewhere than in the corner of such a square.</summary>
    public required TileSprite def;

    /// <summary>The corners: the left ones first, and of these the lower one.</summary>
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
