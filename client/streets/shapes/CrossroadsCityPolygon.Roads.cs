using Corvane.World;

namespace Corvane.Streets;

// Shortens the roads that meet at the crossroads where they overlap, and links their raised edges around each corner.
public sealed partial class CrossroadsCityPolygon
{
    /// <summary>A road at the crossroads: the start of its centre line (<c>Rim</c>), its direction there, and the points of both sides.</summary>
    /// <remarks>Curve parameters are 0 at this crossroads and 1 at the other end of the road. Left and right are as seen from the crossroads.</remarks>
    sealed record Leg(RoadCityPolygon Road, Vector3 Rim, Vector3 Direction, (Vector3 point, float t)[] Left, (Vector3 point, float t)[] Right)
    {
        /// <summary>The direction in which the road leaves the crossroads, in degrees from 0 to 360.</summary>
        public float Heading { get; } = MathUtils.Mod(Direction.Angle(), 360);

        /// <summary>The curve parameters at which the edges of the road begin. Before that, they would overlap with other roads.</summary>
        public float LeftCrop, RightCrop;

        /// <summary>The curve parameter at which the road's own surface begins.</summary>
        public float Crop => MathF.Max(LeftCrop, RightCrop);
    }

    /// <summary>Returns whether a line crosses another one, and the parameter of the first intersection on the first line. Otherwise, it is 1.</summary>
    public static bool FirstIntersection((Vector3 point, float t)[] owner, (Vector3 point, float t)[] points, out float resultT)
    {
        resultT = 1;
        bool found = false;
        for (int i = 0; i + 1 < owner.Length; i++)
        {
            var (from, to) = (owner[i], owner[i + 1]);
            for (int j = 0; j + 1 < points.Length; j++)
            {
                if (!CurveExtensions.IntersectionOfTwoSegments(from.point, to.point, points[j].point, points[j + 1].point, out var meeting))
                    continue;
                float share = Math.Clamp(Vector3.Distance(meeting, from.point) / Vector3.Distance(to.point, from.point), 0, 1);
                resultT = MathF.Min(resultT, float.Lerp(from.t, to.t, share));
                found = true;
            }
        }
        return found;
    }

    Leg CreateLeg(RoadCityPolygon road)
    {
        (Vector3 point, float t)[] middle = [.. road.GetPointsForNode(node)];
        var direction = (middle[1].point - middle[0].point).Normalized();
        return new(road, middle[0].point, direction, Left: [.. road.GetSideForNode(node, side: 1)], Right: [.. road.GetSideForNode(node, side: -1)]);
    }

    /// <summary>Shortens roads that overlap, so that each begins where they separate.</summary>
    void CropRoads(Leg[] legs)
    {
        foreach (var leg in legs)
        {
            foreach (var other in legs)
                if (other != leg)
                {
                    leg.LeftCrop = MathF.Max(leg.LeftCrop, GetOverlap(leg.Left, other));
                    leg.RightCrop = MathF.Max(leg.RightCrop, GetOverlap(leg.Right, other));
                }
            leg.Road.CropForNode(node, leg.Crop);
            leg.Road.SkipCurbside(node, left: true, leg.LeftCrop);
            leg.Road.SkipCurbside(node, left: false, leg.RightCrop);
        }
    }

    /// <summary>Returns the curve parameter up to which one side of a road overlaps another road, or 0.</summary>
    static float GetOverlap((Vector3 point, float t)[] side, Leg other)
    {
        float left = FirstIntersection(side, other.Left, out float atLeft) ? atLeft : 0;
        float right = FirstIntersection(side, other.Right, out float atRight) ? atRight : 0;
        return MathF.Max(left, right);
    }

    /// <summary>Connects the left edge of a road with the right edge of the next road to its left.</summary>
    void LinkCorner(Leg from, Leg to, List<Vector3> outline)
    {
        const float Touching = .1f, Same = .01f;
        var (begin, beginDirection) = from.Left.FindValue(from.LeftCrop);
        var (end, endDirection) = to.Right.FindValue(to.RightCrop);
        if (Vector3.Distance(begin, end) <= Touching)
        {
            var corner = CurveExtensions.IntersectionOfTwoLines(begin, beginDirection, end, endDirection) ?? (begin + end) / 2;
            JoinEdges(from, to, corner, beginDirection, endDirection);
            return;
        }
        // The edge follows the part of the outline beyond the straight line from begin to end. There, the angles to that line are positive, and they
        // get smaller towards the end, because the outline is convex. Both ends are skipped, because the outline often contains them, too.
        var between = outline.Where(point => Vector3.Distance(point, begin) > Same && Vector3.Distance(point, end) > Same)
            .Select(point => (point, angle: SignedAngle(end - begin, point - begin)))
            .Where(corner => corner.angle > 0)
            .OrderByDescending(corner => corner.angle)
            .Select(corner => corner.point);
        to.Road.LinkRoad(node, [begin, .. between, end], -beginDirection, endDirection);
    }

    /// <summary>Joins two edges at a corner. Both are cut at the same angle, like the corner of a picture frame.</summary>
    void JoinEdges(Leg from, Leg to, Vector3 corner, Vector3 fromDirection, Vector3 toDirection)
    {
        // Limits how far sharp corners stick out.
        const float Sharpest = .4f;
        var middle = (toDirection - fromDirection).Normalized();
        middle /= MathF.Max(Vector3.Dot(middle, toDirection), Sharpest);
        from.Road.JoinCurbside(node, left: true, corner, -middle);
        to.Road.JoinCurbside(node, left: false, corner, middle);
    }

    /// <summary>Returns the angle between two directions as seen from above, from -180 to 180 degrees.</summary>
    static float SignedAngle(Vector3 from, Vector3 to)
    {
        float angle = MathUtils.Rad2Deg(MathF.Acos(Math.Clamp(Vector3.Dot(from.Normalized(), to.Normalized()), -1, 1)));
        return from.Z * to.X - from.X * to.Z < 0 ? -angle : angle;
    }
}
