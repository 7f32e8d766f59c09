using Corvane.World;

namespace Corvane.Streets;

/// <summary>A road as seen from the crossroads at one of its ends, where curve parameters begin with 0. Left and right are those of leaving traffic.</summary>
/// <param name="curve">The centre line of the road.</param>
/// <param name="points">Points of the centre line with their curve parameters.</param>
sealed class RoadLeg(RoadCityPolygon road, BezierCurve curve, (Vector3 point, float t)[] points)
{
    public RoadCityPolygon Road => road;
    public BezierCurve Curve => curve;
    public (Vector3 point, float t)[] Points => points;
    public Vector3 Start => points[0].point;
    public Node Crossroads => (Node)curve.StartNode!;

    public RoadEdge Left => field ??= new([.. road.GetSideForNode(Crossroads, side: 1)]);
    public RoadEdge Right => field ??= new([.. road.GetSideForNode(Crossroads, side: -1)]);
    public RoadEdge GetEdge(bool left) => left ? Left : Right;

    /// <summary>The direction in which the road leaves the crossroads, in degrees from 0 to 360.</summary>
    public float Heading => MathUtils.Mod((points[1].point - Start).Normalized().Angle(), 360);

    /// <summary>The curve parameter at which the road's own surface begins. The crossroads sets this, and draws the part before it.</summary>
    public float Crop { get; set; }

    /// <summary>Returns the road as seen from its other end. <see cref="Crop"/> and the changes to the edges aren't copied.</summary>
    public RoadLeg Reverse() => new(road, curve.Reverse(), [.. points.AsEnumerable().Reverse().Select(sample => (sample.point, 1 - sample.t))]);
}

/// <summary>One edge of a <see cref="RoadLeg"/>, and how its kerb begins. <see cref="CrossroadsCityPolygon"/> decides that before the road is drawn.</summary>
/// <remarks>It sets <see cref="Crop"/> first. Kerbs that then meet get a <see cref="Joint"/>. Between others, a <see cref="Corner"/> is added.</remarks>
sealed class RoadEdge((Vector3 point, float t)[] points)
{
    public (Vector3 point, float t)[] Points => points;

    /// <summary>The curve parameter at which the kerb begins. Other roads cover the part before it.</summary>
    public float Crop { get; set; }

    /// <summary>The position at which the kerb begins, and its direction away from the crossroads.</summary>
    public (Vector3 position, Vector3 direction) KerbStart => points.FindValue(Crop);

    //   |   |          Two kerbs that meet, from above. Their roads lead up and to the right, away from the crossroads at the lower left.
    //   |   C-----     Both kerbs begin at the line from P to C, like the sides of a picture frame. P is the point of both joints.
    //   | /   kerb     The cut leads to the left, as seen from the crossroads: from C to P for the road that leads up, and from P to C
    //   P---------     for the other one. Its length is relative to the kerb's width.
    /// <summary>The point where the kerb meets that of another road, and the vector along which both are cut there. Null if it meets none.</summary>
    public (Vector3 Point, Vector3 Cut)? Joint { get; set; }

    /// <summary>The kerb that leads around the corner to this edge, from the left edge of another road. Null on left edges, and if both kerbs meet.</summary>
    public KerbCorner? Corner { get; set; }
}

/// <summary>The kerb around a corner of a crossroads, with its directions at the first and at the last point. It is to the right of the points.</summary>
sealed record KerbCorner(Vector3[] Points, Vector3 DirFirst, Vector3 DirLast)
{
    public void AddTo(MeshBuilder meshBuilder, CurbsideDescription curbside) =>
        RoadGenerator.GenerateCurbsideExt(meshBuilder, Points, curbside, Color.White, loop: false, invertUV: true, DirFirst, DirLast);
}
