namespace Corvane.Bake.Land;

/// <summary>A map with the density of several kinds of plants or objects.</summary>
/// <remarks>
/// Positions are in farm cells, whose y axis points towards the viewer.
/// The rows are stored in the order of the game's z axis, which points away from the viewer.
/// </remarks>
/// <param name="area">The area that the map covers, in farm cells.</param>
sealed class Painting(RectInt area, int kinds)
{
    readonly byte[] _data = new byte[area.width * area.height * kinds];

    /// <summary>The density of one kind of plant or object around the point (x, y), from 0 to 255. The point is a corner of a cell, not its middle.</summary>
    public ref byte this[int x, int y, int kind] => ref _data[kind + kinds * (x - area.x + area.width * (area.yMax - 1 - y))];

    /// <summary>Returns the map in the game's format.</summary>
    public object ToData() => new { worldRect = new { area.x, y = 1 - area.yMax, area.width, area.height }, data = _data };
}
