namespace Corvane.Gallery;

/// <summary>Draws the grid to which <see cref="Node.snap"/> rounds the positions of crossroads.</summary>
static class StreetGrid
{
    static readonly Color LineColor = Color.Hex(0x2E6FA8).Fade(.6f);

    /// <summary>Draws a part of the grid around each crossroads, for one frame.</summary>
    public static void Draw(CityBuilder streets)
    {
        foreach (var node in streets.Nodes)
            if (node.type == Node.NodeType.RoadNode)
                DrawCells(streets.Object.WorldPosition + Node.snap(node.Position.ToVector2()));
    }

    static void DrawCells(Vector3 middle)
    {
        // The number of cells on each side of the middle.
        const int Reach = 3;
        const float Cell = 1f / Node.PositionSnap;
        // The grid is rotated by 45 degrees.
        Vector3 column = Vector3.Normalize(new(1, 0, 1)) * Cell, row = Vector3.Normalize(new(1, 0, -1)) * Cell;
        for (int i = -Reach; i <= Reach; i++)
        {
            App.Debug.Line(middle + i * column - Reach * row, middle + i * column + Reach * row, LineColor);
            App.Debug.Line(middle + i * row - Reach * column, middle + i * row + Reach * column, LineColor);
        }
    }
}
