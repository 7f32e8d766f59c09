using Corvane.World;

namespace Corvane.Streets;

// The roads that meet at the crossroads. Where they overlap, they are shortened.
public sealed partial class CrossroadsCityPolygon
{
    /// <summary>A road as seen from the crossroads, also for left and right. Its curve parameters are 0 at this end and 1 at the other one.</summary>
    sealed class Leg(RoadCityPolygon road, Node crossroads)
    {
        readonly (Vector3 point, float t)[] _middle = [.. road.GetPointsForNode(crossroads)];

        /// <summary>The points of the left and the right edge.</summary>
        public readonly (Vector3 point, float t)[] Left = [.. road.GetSideForNode(crossroads, side: 1)], Right = [.. road.GetSideForNode(crossroads, side: -1)];

        /// <summary>The curve parameters up to which each edge overlaps other roads. <see cref="CropRoads"/> sets them.</summary>
        public float LeftCrop, RightCrop;

        public RoadCityPolygon Road => road;

        /// <summary>The beginning of the centre line.</summary>
        public Vector3 Rim => _middle[0].point;

        /// <summary>The direction in which the road leaves the crossroads, in degrees from 0 to 360.</summary>
        public float Heading => MathUtils.Mod((_middle[1].point - Rim).Normalized().Angle(), 360);

        /// <summary>The curve parameter at which the road's own surface begins.</summary>
        public float Crop => MathF.Max(LeftCrop, RightCrop);

        /// <summary>The positions at which the kerbs begin, and their directions away from the crossroads.</summary>
        public (Vector3 position, Vector3 direction) LeftKerb => Left.FindValue(LeftCrop);
        public (Vector3 position, Vector3 direction) RightKerb => Right.FindValue(RightCrop);
    }

    /// <summary>Returns whether a line crosses another one, and the parameter of the first intersection on the first line. Otherwise, it is 1.</summary>
    /// <remarks>Public because <see cref="BezierDebug"/> needs it, too.</remarks>
    public static bool FirstIntersection((Vector3 point, float t)[] owner, (Vector3 point, float t)[] points, out float resultT)
    {
        resultT = 1;
        bool found = false;
        for (int i = 0; i + 1 < owner.Length; i++)
        {
            var (from, to) = (owner[i], owner[i + 1]);
            for (int j = 0; j + 1 < points.Length; j++)
                if (CurveExtensions.IntersectionOfTwoSegments(from.point, to.point, points[j].point, points[j + 1].point, out var meeting))
                {
                    float share = Math.Clamp(Vector3.Distance(meeting, from.point) / Vector3.Distance(to.point, from.point), 0, 1);
                    resultT = MathF.Min(resultT, float.Lerp(from.t, to.t, share));
                    found = true;
                }
        }
        return found;
    }

    /// <summary>Makes each road and its kerbs begin where they no longer overlap other roads.</summary>
    void CropRoads(Leg[] legs)
    {
        foreach (var leg in legs)
        {
            var others = legs.Where(other => other != leg).SelectMany(other => new[] { other.Left, other.Right }).ToArray();
            leg.LeftCrop = GetOverlap(leg.Left, others);
            leg.RightCrop = GetOverlap(leg.Right, others);
            leg.Road.CropForNode(node, leg.Crop);
            leg.Road.SkipCurbside(node, left: true, leg.LeftCrop);
            leg.Road.SkipCurbside(node, left: false, leg.RightCrop);
            // The road is drawn after the crossroads, even if it hasn't changed itself.
            leg.Road.Dirty = true;
        }
    }

    /// <summary>Returns the curve parameter at which an edge crosses the last of the others, or 0.</summary>
    static float GetOverlap((Vector3 point, float t)[] edge, (Vector3 point, float t)[][] others) =>
        others.Select(other => FirstIntersection(edge, other, out float t) ? t : 0).DefaultIfEmpty().Max();
}
