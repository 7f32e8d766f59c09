namespace Corvane.Modules;

// Positions for simulated players, who place their objects in rows without looking for free land.
public sealed partial class PlayerMap
{
    /// <summary>The distance between the rows, in cells. No object is larger.</summary>
    const float RowHeight = 3;

    /// <summary>Returns the position after the newest object, which is the one with the highest id.</summary>
    public (float x, float y) GetNextEntityCoord()
    {
        // There always is one, because players can't remove the first buildings of the farm.
        var newest = objects[lastId]!;
        return GetNextPosition(newest.x, newest.y, newest.data!.sizeX);
    }

    /// <summary>Changes the position of an object to that of the next one.</summary>
    /// <param name="x">The horizontal position, in cells.</param>
    /// <param name="y">The vertical position, in cells.</param>
    /// <param name="config">The record of the object at the given position.</param>
    public void NextBotCoord(ref float x, ref float y, PlayerEntityData config) => (x, y) = GetNextPosition(x, y, config.sizeX);

    /// <summary>Returns the position after an object: in the same row or, at the end of the row, at the start of the next one.</summary>
    /// <remarks>The rows are as wide as the first expansion, but continue below it, up to the end of the farm.</remarks>
    static (float X, float Y) GetNextPosition(float x, float y, float width)
    {
        var firstExpansion = Scene.expansions[0].rect;
        float nextX = x + width, nextY = y + RowHeight;
        // Buildings and fields are at least two cells wide, so none of them fits into the last column.
        int lastColumn = firstExpansion.xMax - 1;
        if (nextX < lastColumn)
            return (nextX, y);
        // There is no land below the last row. The next object goes to the top again, where it overlaps others. The server allows that.
        bool isOnFarm = nextY < Scene.fullSize.yMax;
        return (firstExpansion.x, isOnFarm ? nextY : firstExpansion.y);
    }
}
