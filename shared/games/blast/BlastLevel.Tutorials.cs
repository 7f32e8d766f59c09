namespace Corvane;

// What tutorials need: boards on which certain moves are possible, and the positions of the tiles that they explain.
public abstract partial class BlastLevel
{
    /// <summary>Creates the tiles of a tutorial's board. The same drawing works in all levels, whichever kinds of tiles they use.</summary>
    /// <param name="tutorialField">
    /// The drawing of the board by column and row. 0 is a random tile, and 1 to 3 are different kinds. 3 is the kind that the first goal asks for, if any.
    /// </param>
    public BlastTile[,] CreateTutorialField(int[,] tutorialField)
    {
        var goal = goals[0].Type == BlastGoalType.RandomTile ? goals[0].Id : tiles[0];
        FileId[] others = [.. tiles.Where(tile => tile != goal)];
        FileId[] kindsByNumber = [FileId.None, others[0], others[1], goal];
        var result = new BlastTile[tutorialField.GetLength(0), tutorialField.GetLength(1)];
        for (int x = 0; x < result.GetLength(0); x++)
            for (int y = 0; y < result.GetLength(1); y++)
                result[x, y] = new(kindsByNumber[tutorialField[x, y]], FileId.None, 0);
        return result;
    }

    /// <summary>Returns the positions of the tiles that a tutorial about <typeparamref name="T"/> explains. Empty if the board has none.</summary>
    /// <remarks>A tutorial explains only one kind of tile. If several kinds have this class, that is the first one.</remarks>
    public Vector2Int[] GetTilePositions<T>() where T : BlastTileData
    {
        var kind = data.tiles?.elements.OfType<T>().FirstOrDefault();
        return kind == null || field == null ? [] : [.. field.GetTilePositions(kind)];
    }

    /// <summary>Like <see cref="GetTilePositions{T}"/>, for a tutorial about an effect, such as bubbles.</summary>
    public Vector2Int[] GetEffectPositions<T>() where T : BlastTileEffectData
    {
        var kind = data.effects?.elements.OfType<T>().FirstOrDefault();
        return kind == null || field == null ? [] : [.. field.GetEffectPositions(kind)];
    }
}
