using Corvane.Modules;

namespace Corvane;

// Creates the board at the start of a round, and random tiles for it.
public abstract partial class BlastLevel
{
    /// <summary>Creates the board. Cells for which no tile is planned, or a tile that this level doesn't use, get a random one.</summary>
    /// <param name="predefinedField">The planned tiles by column and row, for example for a tutorial. Null for those of the level's configuration.</param>
    public void CreateFiled(BlastTile[,]? predefinedField)
    {
        var size = data.field.fieldSize;
        var board = new BlastField(size.x, size.y);
        FileId[] allowedTiles = [.. tiles, .. data.GetObstacles().Select(obstacle => obstacle.fileId)];
        FileId[] allowedEffects = [.. data.GetEffects().Select(effect => effect.fileId)];
        for (int x = 0; x < size.x; x++)
            for (int y = 0; y < size.y; y++)
            {
                var planned = predefinedField == null ? data.field[x, y] : GetPlannedTile(predefinedField, x, y);
                var tile = allowedTiles.Contains(planned.Id) ? planned : CreateRandomTile();
                board[x, y] = tile.WithEffect(allowedEffects.Contains(planned.EffectId) ? planned.EffectId : FileId.None);
            }
        field = board;
    }

    /// <summary>Returns a random tile: one of the level's ordinary kinds or, rarely, a bonus tile.</summary>
    public BlastTile CreateRandomTile()
    {
        // The same number decides about all bonus tiles. If it selects several, each of them has the same chance.
        int draw = RNG.Instance.To(100);
        BlastTileData[] candidates = [.. data.GetTiles().OfType<BlastBonusTileData>().Where(bonus => bonus.IsDrawnBy(draw))];
        if (candidates.Length == 0)
            candidates = [.. data.GetTiles().Where(tile => tiles.Contains(tile.fileId))];
        return new(candidates[RNG.Instance.To(candidates.Length)], FileId.None, 0);
    }

    /// <summary>Returns a tile of a special board, or an empty tile for cells outside it, because it can be smaller than the level's board.</summary>
    static BlastTile GetPlannedTile(BlastTile[,] board, int x, int y) =>
        x < board.GetLength(0) && y < board.GetLength(1) ? board[x, y] : BlastTile.Empty;
}
