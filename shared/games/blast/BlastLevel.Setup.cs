using Corvane.Modules;

namespace Corvane;

// Chooses the tiles and goals of a level, and creates its board.
public abstract partial class BlastLevel
{
    /// <summary>Returns whether the level's tiles or goals no longer fit its configuration.</summary>
    public bool NeedValidate()
    {
        var available = GetScoreTiles();
        bool hasTiles = tiles.Count == data.tilesCount && tiles.All(available.Contains);
        bool hasGoals = goals.Select(goal => goal.Type).SequenceEqual(data.goals.Select(goal => goal.type));
        return !hasTiles || !hasGoals;
    }

    /// <summary>Chooses the kinds of tiles and the goals of the level at random. Those that already fit the configuration are kept.</summary>
    /// <remarks>New levels also get their first tiles and goals here.</remarks>
    public void Validate()
    {
        ChooseTiles();
        new BlastGoalChoice(this).Renew();
    }

    void ChooseTiles()
    {
        if (tiles.Count > data.tilesCount)
            tiles.RemoveRange(data.tilesCount, tiles.Count - data.tilesCount);
        // Each kind that the level keeps is taken out of the list, so that it isn't chosen again.
        var available = GetScoreTiles();
        for (int i = tiles.Count - 1; i >= 0; i--)
        {
            bool wasAvailable = available.Remove(tiles[i]);
            if (!wasAvailable)
                tiles.RemoveAt(i);
        }
        if (tiles.Count < data.tilesCount)
            tiles.AddRange(available.GetRandomElements(data.tilesCount - tiles.Count));
    }

    /// <summary>Creates the board. Tiles that the level's configuration doesn't allow are replaced by random ones.</summary>
    /// <param name="predefinedField">The tiles of a special board, or null for the level's own board.</param>
    public void CreateFiled(BlastTile[,]? predefinedField)
    {
        var size = data.field.fieldSize;
        var board = new BlastField(size.x, size.y);
        FileId[] allowed = [.. tiles, .. data.GetObstacles().Select(obstacle => obstacle.fileId)];
        FileId[] allowedEffects = [.. data.GetEffects().Select(effect => effect.fileId)];
        for (int x = 0; x < size.x; x++)
            for (int y = 0; y < size.y; y++)
            {
                var preset = GetPreset(x, y);
                // A random cell of the configuration is empty. An empty tile is never allowed, so it is replaced, too.
                var piece = allowed.Contains(preset.Id) ? preset : CreateRandomTile();
                board[x, y] = piece.WithEffect(allowedEffects.Contains(preset.EffectId) ? preset.EffectId : FileId.None);
            }
        field = board;

        BlastTile GetPreset(int x, int y)
        {
            if (predefinedField == null)
                return data.field[x, y];
            bool isInside = x < predefinedField.GetLength(0) && y < predefinedField.GetLength(1);
            return isInside ? predefinedField[x, y] : BlastTile.Empty;
        }
    }

    /// <summary>Returns a random tile: one of the level's ordinary kinds or, rarely, a bonus tile.</summary>
    public BlastTile CreateRandomTile()
    {
        // One number decides about all bonus tiles. It starts at 0, so a configured probability of 5% is actually 6%.
        int draw = RNG.Instance.To(100);
        BlastTileData[] candidates = [.. data.GetTiles().OfType<BlastBonusTileData>().Where(bonus => bonus.probability >= 1 && draw <= bonus.probability)];
        if (candidates.Length == 0)
            candidates = [.. data.GetTiles().Where(tile => tiles.Contains(tile.fileId))];
        return new(candidates[RNG.Instance.To(candidates.Length)], FileId.None, 0);
    }

    /// <summary>Creates the board for a tutorial.</summary>
    /// <param name="tutorialField">The cells by column and row. 3 is the kind of tile to collect, 1 and 2 are other kinds, and 0 is a random tile.</param>
    public BlastTile[,] CreateTutorialField(int[,] tutorialField)
    {
        var goal = goals[0].Type == BlastGoalType.RandomTile ? goals[0].Id : tiles[0];
        var others = tiles.Where(tile => tile != goal).ToArray();
        var result = new BlastTile[tutorialField.GetLength(0), tutorialField.GetLength(1)];
        for (int x = 0; x < result.GetLength(0); x++)
            for (int y = 0; y < result.GetLength(1); y++)
                result[x, y] = new(GetId(tutorialField[x, y]), FileId.None, 0);
        return result;

        FileId GetId(int number) => number switch
        {
            0 => FileId.None,
            3 => goal,
            _ => others[number - 1],
        };
    }

    /// <summary>Returns all kinds of ordinary tiles that the configuration allows in this level.</summary>
    List<FileId> GetScoreTiles() => [.. data.GetTiles().OfType<BlastScoreTileData>().Select(tile => tile.fileId)];
}
