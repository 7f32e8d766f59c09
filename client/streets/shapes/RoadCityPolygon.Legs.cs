using Corvane.World;

namespace Corvane.Streets;

// The road as seen from the crossroads at its ends, which shorten the road and its kerbs.
// The road leads away from the crossroads: curves begin there, with the parameter 0, and left and right are those of traffic that leaves the crossroads.
public sealed partial class RoadCityPolygon
{
    /// <summary>The sides for <see cref="GetSideForNode"/>. The names are those of arriving traffic, so <c>RightSize</c> is the left edge here.</summary>
    public const float LeftSize = -1, RightSize = 1;

    /// <summary>Returns the road as seen from one of its two crossroads. Throws an exception if <see cref="Curve"/> is null.</summary>
    internal RoadLeg GetLeg(Node crossroads) => crossroads == _fromStart!.Crossroads ? _fromStart : _fromEnd!;
    public BezierCurve CurveForNode(Node crossroads) => GetLeg(crossroads).Curve;
    public IEnumerable<(Vector3 point, float t)> GetPointsForNode(Node crossroads) => GetLeg(crossroads).Points;

    /// <summary>Returns the points of an edge with their curve parameters. The side is 1 for the left edge and -1 for the right one.</summary>
    public IEnumerable<(Vector3 point, float t)> GetSideForNode(Node crossroads, float side)
    {
        var leg = GetLeg(crossroads);
        return leg.Points.Select(sample => (sample.point + leg.Curve.Normalize(sample.t) * (side * Size), sample.t));
    }

    /// <summary>Returns the points at both edges of a band along the centre line, and their distance from its start. The radius is half its width.</summary>
    /// <returns>The edges also have the names of arriving traffic, so <c>right</c> is the left one. <c>t</c> is the curve parameter.</returns>
    public IEnumerable<(Vector3 right, Vector3 left, float offset, float t)> Stripe(Node crossroads, float fromT, float toT, float radius) =>
        CurveForNode(crossroads).Stripe(GetPointsForNode(crossroads).Crop(fromT, toT), radius);

    /// <summary>Makes the road's own surface begin at the curve parameter <paramref name="t"/>. The crossroads draws the part before it.</summary>
    public void CropForNode(Node crossroads, float t) => GetLeg(crossroads).Crop = t;

    /// <summary>Makes the kerb on the left or right, as seen from the crossroads, begin at a curve parameter. Other roads cover the part before it.</summary>
    public void SkipCurbside(Node crossroads, bool left, float crop) =>
        (left ? GetLeg(crossroads).Left : GetLeg(crossroads).Right).Crop = crop;

    /// <summary>Adds a kerb that leads around a corner of the crossroads, from the left kerb of another road to the right kerb of this one.</summary>
    public void LinkRoad(Node crossroads, IEnumerable<Vector3> points, Vector3 dirFirst, Vector3 dirLast) =>
        GetLeg(crossroads).Right.Corner = new([.. points], dirFirst, dirLast);
}
