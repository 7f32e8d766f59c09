namespace Corvane.Modules;

// Positions for simulated players, who place their objects in rows without looking for free land.
public sealed partial class PlayerMap
{
    /// <summary>The distance between the rows, in cells. No object is larger.</summary>
    const float RowHeight = 3;

    /// <summary>Returns the position after the newest object.</summary>
    public (float x, float y) GetNextEntityCoord()
    {
        var newest = objects[lastId]!; // Never null, because players can't remove the first buildings.
        var (x, y) = (newest.x, newest.y);
        NextBotCoord(ref x, ref y, newest.data!);
        return (x, y);
    }

    /// <summary>Moves a position past an object in the same row or, at the end of the row, to the start of the next one.</summary>
    /// <remarks>The rows are as wide as the first expansion, but continue below it, up to the end of the farm.</remarks>
    /// <param name="x">The horizontal position of the object, in cells. Receives that of the next one.</param>
    /// <param name="y">The vertical position of the object, in cells. Receives that of the next one.</param>
    /// <param name="config">The record of the object at the given position.</param>
    public void NextBotCoord(ref float x, ref float y, PlayerEntityData config)
    {
        var land = Scene.expansions[0].rect;
        x += config.sizeX;
        // Buildings and fields are at least two cells wide, so none of them fits into the last column.
        bool isInRow = x < land.xMax - 1;
        if (isInRow)
            return;
        x = land.x;
        y += RowHeight;
        // There is no land below the last row. The next object goes to the top again, where it overlaps others. The server allows that.
        if (y >= Scene.fullSize.yMax)
            y = land.y;
    }
}
