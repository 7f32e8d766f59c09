using Corvane.World;

namespace Corvane.Streets;

// What the crossroads at both ends ask and change. For each of them, the road leads away from it: curves begin there, with the parameter 0.
// Kerbs are on the left or right as seen from the crossroads. The sides of GetSideForNode and Stripe are those of arriving traffic: exactly the opposite.
// All of this is only available if Curve isn't null: otherwise, both legs are null, too.
public sealed partial class RoadCityPolygon
{
    /// <summary>The sides of the road, as seen by arriving traffic. The values are factors for an offset to the left of the curve.</summary>
    public const float LeftSize = -1, RightSize = 1;

    /// <summary>Returns the road as seen from one of its two crossroads.</summary>
    internal RoadLeg GetLeg(Node crossroads) => crossroads == _fromStart!.Crossroads ? _fromStart : _fromEnd!;
    public BezierCurve CurveForNode(Node crossroads) => GetLeg(crossroads).Curve;
    public IEnumerable<(Vector3 point, float t)> GetPointsForNode(Node crossroads) => GetLeg(crossroads).Points;

    /// <summary>Returns the points of an edge with their curve parameters. The side is <see cref="LeftSize"/> or <see cref="RightSize"/>.</summary>
    public IEnumerable<(Vector3 point, float t)> GetSideForNode(Node crossroads, float side)
    {
        var leg = GetLeg(crossroads);
        return leg.Points.Select(sample => (sample.point + leg.Curve.Normalize(sample.t) * (side * Size), sample.t));
    }

    /// <summary>Returns both edges of a band along the centre line, with the distance from its start. The radius is half its width.</summary>
    public IEnumerable<(Vector3 right, Vector3 left, float offset, float t)> Stripe(Node crossroads, float fromT, float toT, float radius) =>
        CurveForNode(crossroads).Stripe(GetPointsForNode(crossroads).Crop(fromT, toT), radius);

    /// <summary>Makes the road's own surface begin at the curve parameter <paramref name="t"/>. The crossroads draws the part before it.</summary>
    public void CropForNode(Node crossroads, float t) => GetLeg(crossroads).Crop = t;

    /// <summary>Makes the kerb on the left or right, as seen from the crossroads, begin at a curve parameter. Other roads cover the part before it.</summary>
    public void SkipCurbside(Node crossroads, bool left, float crop)
    {
        var leg = GetLeg(crossroads);
        (left ? leg.Left : leg.Right).Crop = crop;
    }

    /// <summary>Adds a kerb that leads around a corner of the crossroads, from the left kerb of another road to the right kerb of this one.</summary>
    public void LinkRoad(Node crossroads, IEnumerable<Vector3> points, Vector3 dirFirst, Vector3 dirLast) =>
        GetLeg(crossroads).Right.Corner = new([.. points], dirFirst, dirLast);
}
