using Corvane.World;

namespace Corvane.Streets;

// The corners between neighbouring roads. If the kerbs of both roads meet there, they are joined. Otherwise, a third kerb leads from one to the other.
public sealed partial class CrossroadsCityPolygon
{
    /// <summary>Connects the kerbs around the paving, from where <see cref="CropRoads"/> has made them begin. The first road follows the last one.</summary>
    void LinkCorners(RoadLeg[] legs, List<Vector3> outline)
    {
        for (int i = 0; i < legs.Length; i++)
            LinkCorner(legs[i == 0 ? ^1 : i - 1], legs[i], outline);
    }

    /// <summary>Connects the left kerb of a road with the right kerb of the next road to its left.</summary>
    void LinkCorner(RoadLeg from, RoadLeg to, List<Vector3> outline)
    {
        const float Touching = .1f;
        var (begin, beginDirection) = from.Left.KerbStart;
        var (end, endDirection) = to.Right.KerbStart;
        if (Vector3.Distance(begin, end) > Touching)
            to.Road.LinkRoad(node, [begin, .. GetPointsBetween(begin, end, outline), end], -beginDirection, endDirection);
        else
            JoinKerbs(from, to);
    }

    /// <summary>Returns the points of the crossroads' outline that a kerb from one position to another must follow, in this order.</summary>
    static IEnumerable<Vector3> GetPointsBetween(Vector3 begin, Vector3 end, List<Vector3> outline)
    {
        // The outline often contains both ends, too.
        const float Same = .01f;
        var others = outline.Where(point => Vector3.Distance(point, begin) > Same && Vector3.Distance(point, end) > Same);

        //     2---1        The kerb follows the points outside the straight line from begin to end. The outline is convex. So, as seen from begin,
        //    /     \       the angle between this line and the points is positive, and it gets smaller from point to point.
        //  end----begin
        return others.Select(point => (point, angle: SignedAngle(end - begin, point - begin)))
            .Where(corner => corner.angle > 0)
            .OrderByDescending(corner => corner.angle)
            .Select(corner => corner.point);
    }

    /// <summary>Joins two kerbs that meet. Both are cut at the same angle, like the corner of a picture frame.</summary>
    void JoinKerbs(RoadLeg from, RoadLeg to)
    {
        // Limits how far sharp corners stick out.
        const float Sharpest = .4f;
        var (begin, beginDirection) = from.Left.KerbStart;
        var (end, endDirection) = to.Right.KerbStart;
        var corner = CurveExtensions.IntersectionOfTwoLines(begin, beginDirection, end, endDirection) ?? (begin + end) / 2;
        var middle = (endDirection - beginDirection).Normalized();
        var cut = CurveExtensions.GetSide(middle) / MathF.Max(Vector3.Dot(middle, endDirection), Sharpest);
        from.Left.Joint = (corner, -cut);
        to.Right.Joint = (corner, cut);
    }

    /// <summary>Returns the angle from one direction to another as seen from above, from -180 to 180 degrees. To the right, it is positive.</summary>
    static float SignedAngle(Vector3 from, Vector3 to)
    {
        float angle = MathUtils.Rad2Deg(MathF.Acos(Math.Clamp(Vector3.Dot(from.Normalized(), to.Normalized()), -1, 1)));
        return from.Z * to.X - from.X * to.Z < 0 ? -angle : angle;
    }
}
