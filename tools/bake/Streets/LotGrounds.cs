using Corvane.Bake.Land;

namespace Corvane.Bake.Streets;

/// <summary>What lies around the buildings of the town, as the game reads it.</summary>
static class LotGrounds
{
    /// <param name="pieces">All that belong to one ground.</param>
    public static object Make(LandData.LotGround[] pieces) => new
    {
        @class = "CitySlotAreaData",
        data = new
        {
            states = Enumerable.Range(0, pieces.Max(piece => piece.level) + 1)
                .Select(level => new { areas = pieces.Where(piece => piece.level == level).Select(MakeArea) }),
        },
    };

    /// <summary>Straight sides need no points but their ends.</summary>
    public static object MakeArea(LandData.Paving piece) => new { node = new { surf = piece.surface, points = GetPoints(piece) }, quality = piece.isRound ? 50 : 5 };

    /// <summary>Each corner stands between the points towards which the line bends there.</summary>
    static IEnumerable<Vector3> GetPoints(LandData.Paving piece)
    {
        // The farm's y runs towards the viewer, the game's z away from it.
        var corners = Outline.Clockwise([.. piece.outline.Select(corner => corner with { Y = -corner.Y })]);
        return corners.SelectMany((corner, i) =>
        {
            var bend = piece.isRound ? (corners[(i + 1) % corners.Length] - corners[(i + corners.Length - 1) % corners.Length]) / 6 : default;
            return new[] { corner - bend, corner, corner + bend };
        }).Select(point => new Vector3(point.X, 0, point.Y));
    }
}
