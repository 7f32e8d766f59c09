using Corvane.World;

namespace Corvane.Streets;

// Shortens the roads that meet at the crossroads, because they overlap there.
public sealed partial class CrossroadsCityPolygon
{
    /// <summary>Finds the first point at which a line crosses another one. Both consist of points with their curve parameters.</summary>
    /// <param name="resultT">The curve parameter of the crossing on the line <paramref name="owner"/>, or 1 if there is none.</param>
    /// <returns>Whether the lines cross.</returns>
    public static bool FirstIntersection((Vector3 point, float t)[] owner, (Vector3 point, float t)[] points, out float resultT)
    {
        resultT = 1;
        bool found = false;
        for (int i = 0; i + 1 < owner.Length; i++)
        {
            var (from, to) = (owner[i], owner[i + 1]);
            for (int j = 0; j + 1 < points.Length; j++)
                if (CurveExtensions.IntersectionOfTwoSegments(from.point, to.point, points[j].point, points[j + 1].point, out var crossing))
                {
                    float share = Math.Clamp(Vector3.Distance(crossing, from.point) / Vector3.Distance(to.point, from.point), 0, 1);
                    resultT = MathF.Min(resultT, float.Lerp(from.t, to.t, share));
                    found = true;
                }
        }
        return found;
    }

    /// <summary>Makes each road and its kerbs begin where they no longer overlap other roads.</summary>
    void CropRoads(RoadLeg[] legs)
    {
        foreach (var leg in legs)
        {
            RoadEdge[] others = [.. legs.Where(other => other != leg).SelectMany(other => new[] { other.Left, other.Right })];
            leg.Road.SkipCurbside(node, left: true, GetOverlap(leg.Left, others));
            leg.Road.SkipCurbside(node, left: false, GetOverlap(leg.Right, others));
            leg.Road.CropForNode(node, MathF.Max(leg.Left.Crop, leg.Right.Crop));
            // The road is drawn after the crossroads, even if it hasn't changed itself.
            leg.Road.Dirty = true;
        }
    }

    /// <summary>Returns the curve parameter at which an edge crosses the last of the others, or 0 if it crosses none.</summary>
    static float GetOverlap(RoadEdge edge, IEnumerable<RoadEdge> others) =>
        others.Select(other => FirstIntersection(edge.Points, other.Points, out float t) ? t : 0).DefaultIfEmpty().Max();
}
