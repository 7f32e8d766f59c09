using Corvane.World;

namespace Corvane.Streets;

// The road as seen from one of its two crossroads, where the curve parameter t is 0. All of this is only available if Curve isn't null.
public sealed partial class RoadCityPolygon
{
    /// <summary>The edges of the road, as seen by traffic that arrives at the crossroads.</summary>
    public const float LeftSize = -1, RightSize = 1;

    internal RoadLeg GetLeg(Node crossroads) => crossroads == _fromStart!.Crossroads ? _fromStart : _fromEnd!;
    public BezierCurve CurveForNode(Node crossroads) => GetLeg(crossroads).Curve;
    public IEnumerable<(Vector3 point, float t)> GetPointsForNode(Node crossroads) => GetLeg(crossroads).Points;

    /// <summary>Makes the road's own surface begin at <paramref name="t"/>. The crossroads draws the part before it.</summary>
    public void CropForNode(Node crossroads, float t) => GetLeg(crossroads).Crop = t;

    /// <summary>Returns the points of an edge. The side is <see cref="LeftSize"/> or <see cref="RightSize"/>.</summary>
    public IEnumerable<(Vector3 point, float t)> GetSideForNode(Node crossroads, float side) =>
        GetPointsForNode(crossroads).Select(sample => (sample.point + CurveForNode(crossroads).Normalize(sample.t) * (side * Size), sample.t));

    /// <summary>Returns the points at both edges of a strip along the road, and their distance from its beginning.</summary>
    /// <param name="radius">Half the width of the strip, in world units.</param>
    public IEnumerable<(Vector3 right, Vector3 left, float offset, float t)> Stripe(Node crossroads, float fromT, float toT, float radius) =>
        CurveForNode(crossroads).Stripe(GetPointsForNode(crossroads).Crop(fromT, toT), radius);
}
