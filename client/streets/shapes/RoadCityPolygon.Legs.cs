using Corvane.World;

namespace Corvane.Streets;

// The road as seen from one of the two crossroads at its ends. Curve parameters begin there with 0, and left and right are those of traffic that leaves it:
//                left edge      (side 1)
//   crossroads ----------------> road
//                right edge     (side -1)
// Only LeftSize, RightSize and the result of Stripe have swapped names: those of traffic that arrives.
public sealed partial class RoadCityPolygon
{
    /// <summary>The sides for <see cref="GetSideForNode"/>, with swapped names: <c>LeftSize</c> is the right edge, and <c>RightSize</c> the left one.</summary>
    public const float LeftSize = -1, RightSize = 1;

    public BezierCurve CurveForNode(Node crossroads) => GetLeg(crossroads).Curve;
    public IEnumerable<(Vector3 point, float t)> GetPointsForNode(Node crossroads) => GetLeg(crossroads).Points;

    /// <summary>Returns the points of an edge with their curve parameters.</summary>
    /// <param name="side">1 for the left edge, and -1 for the right one.</param>
    public IEnumerable<(Vector3 point, float t)> GetSideForNode(Node crossroads, float side) =>
        GetPointsForNode(crossroads).Select(at => (at.point + CurveForNode(crossroads).Normalize(at.t) * (side * Size), at.t));

    /// <summary>Returns the points at both edges of a band along the centre line, and their distance from its start. The radius is half its width.</summary>
    /// <returns>The edges with swapped names: <c>right</c> is the left one, and <c>left</c> the right one. <c>t</c> is the curve parameter.</returns>
    public IEnumerable<(Vector3 right, Vector3 left, float offset, float t)> Stripe(Node crossroads, float fromT, float toT, float radius) =>
        CurveForNode(crossroads).Stripe(GetPointsForNode(crossroads).Crop(fromT, toT), radius);

    /// <summary>Makes the road's own surface begin at the curve parameter <paramref name="t"/>. The crossroads draws the part before it.</summary>
    public void CropForNode(Node crossroads, float t) => GetLeg(crossroads).Crop = t;

    /// <summary>Makes the kerb on the left or right begin at a curve parameter. Other roads cover the part before it.</summary>
    public void SkipCurbside(Node crossroads, bool left, float crop) => GetLeg(crossroads).GetEdge(left).Crop = crop;

    /// <summary>Adds a kerb that leads around a corner of the crossroads, from the left kerb of another road to the right kerb of this one.</summary>
    /// <param name="dirFirst">The direction of the new kerb at its first point.</param>
    /// <param name="dirLast">The direction of the new kerb at its last point.</param>
    public void LinkRoad(Node crossroads, IEnumerable<Vector3> points, Vector3 dirFirst, Vector3 dirLast) =>
        GetLeg(crossroads).Right.Corner = new([.. points], dirFirst, dirLast);

    /// <summary>Returns the road as seen from a crossroads, which must be at one of its ends. <see cref="Curve"/> must not be null.</summary>
    internal RoadLeg GetLeg(Node crossroads) => crossroads == _fromStart!.Crossroads ? _fromStart : _fromEnd!;
}
