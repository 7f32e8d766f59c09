namespace Corvane.Bake.Land;

/// <summary>How thick several kinds of things lie on each cell of the land. It is painted in cells of the farm, whose y runs towards the viewer; the game's z runs away from it.</summary>
/// <param name="area">In cells of the farm.</param>
/// <param name="kinds">How many.</param>
sealed class Painting(RectInt area, int kinds)
{
    readonly byte[] _data = new byte[area.width * area.height * kinds];

    /// <summary>By the corner of a cell that has the smaller x and the larger y: the game scatters around it.</summary>
    public ref byte this[int x, int y, int kind] => ref _data[kind + kinds * (x - area.x + area.width * (area.yMax - 1 - y))];

    /// <summary>As the game reads it.</summary>
    public object ToData() => new { worldRect = new { area.x, y = 1 - area.yMax, area.width, area.height }, data = _data };
}
