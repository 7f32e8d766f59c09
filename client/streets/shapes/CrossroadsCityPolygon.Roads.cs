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
        float first = float.PositiveInfinity;
        for (int i = 1; i < owner.Length; i++)
            for (int j = 1; j < points.Length; j++)
                if (CurveExtensions.IntersectionOfTwoSegments(owner[i - 1].point, owner[i].point, points[j - 1].point, points[j].point, out var crossing))
                    first = MathF.Min(first, GetParameter(crossing, owner[i - 1], owner[i]));
        resultT = MathF.Min(first, 1);
        return float.IsFinite(first);
    }

    /// <summary>Makes each road and its kerbs begin where they no longer overlap other roads.</summary>
    void CropRoads(RoadLeg[] legs)
    {
        foreach (var leg in legs)
        {
            RoadEdge[] others = [.. legs.Where(other => other != leg).SelectMany(other => new[] { other.Left, other.Right })];
            float leftOverlap = GetOverlap(leg.Left, others), rightOverlap = GetOverlap(leg.Right, others);
            // A kerb needs only its own edge to be free, but the surface of the road needs both.
            leg.Road.SkipCurbside(node, left: true, leftOverlap);
            leg.Road.SkipCurbside(node, left: false, rightOverlap);
            leg.Road.CropForNode(node, MathF.Max(leftOverlap, rightOverlap));
            // The road must be drawn again, even if it hasn't changed itself. Roads are always drawn after their crossroads.
            leg.Road.Dirty = true;
        }
    }

    /// <summary>Returns the curve parameter at which the last of the other edges crosses this one, or 0 if none does. The edge is free from there on.</summary>
    static float GetOverlap(RoadEdge edge, IEnumerable<RoadEdge> others) =>
        others.Select(other => FirstIntersection(edge.Points, other.Points, out float t) ? t : 0).DefaultIfEmpty().Max();

    /// <summary>Returns the curve parameter of a point on the straight line between two others.</summary>
    static float GetParameter(Vector3 point, (Vector3 point, float t) from, (Vector3 point, float t) to) =>
        float.Lerp(from.t, to.t, Math.Clamp(Vector3.Distance(point, from.point) / Vector3.Distance(to.point, from.point), 0, 1));
}
