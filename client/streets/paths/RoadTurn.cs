using Corvane.World;

namespace Corvane.Streets;

/// <summary>Leads a path over the crossroads between two roads, from the lane on which it arrives to the lane on which it leaves.</summary>
static class RoadTurn
{
    /// <summary>Returns the points of the path between both lanes. It needs none if it leads almost straight on.</summary>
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
        if (angle >= Back)
            return TurnBack(from, arrival, to, (Node)road.EndNode!);
        // A curve that rounds the corner where both lanes would meet.
        return CurveExtensions.IntersectionOfTwoLines(from, arrival, to, -departure) is { } corner
            ? Enumerable.Range(0, 10).Select(i => MathUtils.QuadraticBezier(from, to, corner, i * .1f))
            : [];
    }

    /// <summary>Returns a half circle around the middle of the crossroads, for a path that turns back there.</summary>
    static IEnumerable<Vector3> TurnBack(Vector3 from, Vector3 arrival, Vector3 to, Node crossroads)
    {
        //    .-<-.
        //   |  x  |      x is the middle of the crossroads. The half circle begins beside it, on the lane of arrival.
        //   to  from
        const float AngleStep = .4f;
        Vector3 middle = crossroads.Position, side = (to - from).Normalized();
        var begin = CurveExtensions.IntersectionOfTwoLines(from, arrival, middle, -side);
        float radius = begin == null ? crossroads.size : Vector3.Distance(middle, begin.Value);
        float first = MathF.Atan2(-side.Z, -side.X);
        for (float angle = first; angle <= first + MathF.PI; angle += AngleStep)
            yield return middle + new Vector3(MathF.Cos(angle), 0, MathF.Sin(angle)) * radius;
    }
}
