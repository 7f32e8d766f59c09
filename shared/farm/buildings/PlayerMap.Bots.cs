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

    /// <summary>Moves a position from one object to the next.</summary>
    /// <param name="x">The horizontal position, in cells.</param>
    /// <param name="y">The vertical position, in cells.</param>
    /// <param name="config">The record of the object at the old position.</param>
    public void NextBotCoord(ref float x, ref float y, PlayerEntityData config) => (x, y) = GetNextPosition(x, y, config.sizeX);

    /// <summary>Returns the position after an object: in the same row or, at the end of the row, at the start of the next one.</summary>
    /// <remarks>The rows are as wide as the first expansion, but continue below it. After the last row of the farm, they begin again at the top.</remarks>
    static (float X, float Y) GetNextPosition(float x, float y, float width)
    {
        var firstExpansion = Scene.expansions[0].rect;
        // Buildings and fields are at least two cells wide, so none of them fits into the last column. Wider ones may extend beyond the row.
        int lastColumn = firstExpansion.xMax - 1;
        float nextX = x + width;
        if (nextX < lastColumn)
            return (nextX, y);

        float nextRow = y + RowHeight;
        bool isOnFarm = nextRow < Scene.fullSize.yMax;
        // At the top, the next objects overlap others. The server allows that.
        return (firstExpansion.x, isOnFarm ? nextRow : firstExpansion.y);
    }
}
