using Corvane.World;

namespace Corvane.Streets;

/// <summary>Leads a path over the crossroads between two roads, from the lane on which it arrives to the lane on which it leaves.</summary>
static class RoadTurn
{
    /// <summary>Returns the points between both lanes. Empty if the path leads almost straight on, directly from one lane to the other.</summary>
    public static IEnumerable<Vector3> GetPoints(MovableMoveType moveType, ICurve road, ICurve next)
    {
        // The smallest angles of a corner and of a turn back, in degrees.
        const float Corner = 30, Back = 130;
        Vector3 arrival = road.Direction(1), departure = next.Direction(0);
        float angle = MathUtils.Rad2Deg(MathF.Acos(Math.Clamp(Vector3.Dot(arrival, departure), -1, 1)));
        if (angle < Corner)
            return [];
        var from = road.Offset(CityBuilderPathUtils.GetPathOffset(moveType, road), 1);
        var to = next.Offset(CityBuilderPathUtils.GetPathOffset(moveType, next), 0);
        return angle < Back ? RoundCorner(from, arrival, to, departure) : TurnBack(from, arrival, to, (Node)road.EndNode!);
    }

    /// <summary>Returns a curve that rounds the corner where both lanes would meet. Its last point is left out, because the next lane begins there.</summary>
    static IEnumerable<Vector3> RoundCorner(Vector3 from, Vector3 arrival, Vector3 to, Vector3 departure) =>
        CurveExtensions.IntersectionOfTwoLines(from, arrival, to, -departure) is { } corner
            ? Enumerable.Range(0, 10).Select(i => MathUtils.QuadraticBezier(from, to, corner, i * .1f))
            : [];

    /// <summary>Returns a half circle around the middle of the crossroads, for a path that turns back there.</summary>
    static IEnumerable<Vector3> TurnBack(Vector3 from, Vector3 arrival, Vector3 to, Node crossroads)
    {
        //    .-<-.
        //   |  x  |      x is the middle of the crossroads. The half circle begins beside it, on the lane of arrival.
        //   to  from     All lanes are on the right side of their roads, so it always leads to the left. Its angles are in radians.
        const float AngleStep = .4f;
        Vector3 middle = crossroads.Position, left = (to - from).Normalized();
        var begin = CurveExtensions.IntersectionOfTwoLines(from, arrival, middle, -left);
        float radius = begin == null ? crossroads.size : Vector3.Distance(middle, begin.Value);
        float first = MathF.Atan2(-left.Z, -left.X);
        for (float angle = first; angle <= first + MathF.PI; angle += AngleStep)
            yield return middle + new Vector3(MathF.Cos(angle), 0, MathF.Sin(angle)) * radius;
    }
}
