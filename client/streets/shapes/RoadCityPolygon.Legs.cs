using Corvane.World;

namespace Corvane.Streets;

// The road as seen from one of its two crossroads. Curves begin there, with the parameter 0. In this part, left and right are those of arriving traffic.
// All of this is only available if Curve isn't null: otherwise, both legs are null, too.
public sealed partial class RoadCityPolygon
{
    /// <summary>The sides of the road, as seen by traffic that arrives at the crossroads: factors for an offset to the left of the curve.</summary>
    public const float LeftSize = -1, RightSize = 1;

    internal RoadLeg GetLeg(Node crossroads) => crossroads == _fromStart!.Crossroads ? _fromStart : _fromEnd!;
    public BezierCurve CurveForNode(Node crossroads) => GetLeg(crossroads).Curve;
    public IEnumerable<(Vector3 point, float t)> GetPointsForNode(Node crossroads) => GetLeg(crossroads).Points;

    /// <summary>Makes the road's own surface begin at the curve parameter <paramref name="t"/>. The crossroads draws the part before it.</summary>
    public void CropForNode(Node crossroads, float t) => GetLeg(crossroads).Crop = t;

    /// <summary>Returns the points of an edge with their curve parameters. The side is <see cref="LeftSize"/> or <see cref="RightSize"/>.</summary>
    public IEnumerable<(Vector3 point, float t)> GetSideForNode(Node crossroads, float side) =>
        GetPointsForNode(crossroads).Select(sample => (sample.point + CurveForNode(crossroads).Normalize(sample.t) * (side * Size), sample.t));

    /// <summary>Returns pairs of points at the edges of a band that is twice <paramref name="radius"/> wide, with their distance from its start.</summary>
    public IEnumerable<(Vector3 right, Vector3 left, float offset, float t)> Stripe(Node crossroads, float fromT, float toT, float radius) =>
        CurveForNode(crossroads).Stripe(GetPointsForNode(crossroads).Crop(fromT, toT), radius);
}
