using Corvane.Bake.Land;

namespace Corvane.Bake.Streets;

/// <summary>Converts the paving around the town's buildings to the game's format.</summary>
static class LotGrounds
{
    /// <summary>Converts the paving with one name to the game's format, for all building levels. Several lots can share it.</summary>
    /// <param name="pieces">All entries of <c>lotGrounds</c> with this name.</param>
    public static object Make(LandData.LotGround[] pieces) => new
    {
        @class = "CitySlotAreaData",
        data = new
        {
            states = Enumerable.Range(0, pieces.Max(piece => piece.level) + 1)
                .Select(level => new { areas = pieces.Where(piece => piece.level == level).Select(MakeArea) }),
        },
    };

    /// <summary>Converts one paved area to the game's format. Round areas need a higher quality to look smooth.</summary>
    public static object MakeArea(LandData.Paving piece) =>
        new { node = new { surf = piece.surface, points = GetPoints(piece) }, quality = piece.isRound ? 50 : 5 };

    /// <summary>Returns three points for each corner: the corner, and a control point before and after it, which bend the sides of round areas.</summary>
    static IEnumerable<Vector3> GetPoints(LandData.Paving piece)
    {
        // The y axis of the farm points towards the viewer, the z axis of the game away from it.
        var corners = Outline.Clockwise([.. piece.outline.Select(corner => corner with { Y = -corner.Y })]);
        return corners.SelectMany((corner, i) =>
        {
            var bend = piece.isRound ? (corners[(i + 1) % corners.Length] - corners[(i + corners.Length - 1) % corners.Length]) / 6 : default;
            return new[] { corner - bend, corner, corner + bend };
        }).Select(point => new Vector3(point.X, 0, point.Y));
    }
}
