using Corvane.World;

namespace Corvane.Streets;

/// <summary>Draws the road between two crossroads, which determine where its surface and its edges end.</summary>
/// <remarks>
/// <para>
/// Three steps must follow each other: <see cref="OnPrepare"/> resets the road, the crossroads at its ends are drawn and shorten it, and then
/// the road itself is drawn. <see cref="CityPolygonCombiner"/> takes care of that.
/// </para>
/// <para>Methods with a crossroads as parameter describe the road from there: curve parameters begin with 0, and <c>left</c> is the left edge.</para>
/// <para>This part contains the shape of the road, which the crossroads change. The other part draws it.</para>
/// </remarks>
public sealed partial class RoadCityPolygon(Node node) : CityPolygon
{
    /// <summary>The sides of the road for <see cref="GetSideForNode"/>. The names are the wrong way round: <see cref="LeftSize"/> is the right side.</summary>
    public const float LeftSize = -1, RightSize = 1;

    /// <summary>One of the two raised edges along the road, and another one that leads from the road around a corner of a crossroads.</summary>
    public sealed class Porebrik
    {
        /// <summary>The curve parameters of the road at which the edge along it begins and ends.</summary>
        public float FromT, ToT = 1;

        /// <summary>The points at which the edge meets that of another road, with the mean direction of both. Null if it ends without a corner.</summary>
        public (Vector3 Point, Vector3 Direction)? CornerFrom, CornerTo;

        /// <summary>The points of the edge around the corner, between this road and the next one. Null if the two roads meet without a gap.</summary>
        public Vector3[]? Points;

        /// <summary>The directions of <see cref="Points"/> at their start and at their end.</summary>
        public Vector3 DirFirst, DirLast;
    }

    /// <summary>The curve of the road. Null if one of its ends isn't a crossroads; then the road isn't drawn.</summary>
    public BezierCurve? Curve { get; private set; }

    /// <summary>The curve of the road in the opposite direction. Null if <see cref="Curve"/> is null.</summary>
    public BezierCurve? Reverse { get; private set; }

    public (Vector3 point, float t)[] Points { get; private set; } = [];

    /// <summary>The edge along the left side, and the one around a corner at the start of the road.</summary>
    public Porebrik Left { get; private set; } = new();

    /// <summary>The edge along the right side, and the one around a corner at the end of the road.</summary>
    public Porebrik Right { get; private set; } = new();

    /// <summary>Half the width of the road, in world units.</summary>
    public float Size { get; private set; }

    /// <summary>The curve parameter at which the road's own surface begins. The part before it is drawn by the crossroads.</summary>
    public float FromT { get; private set; }

    /// <summary>The curve parameter at which the road's own surface ends. The part after it is drawn by the crossroads.</summary>
    public float ToT { get; private set; } = 1;

    internal bool IsBicycleRoad => node.Desc<RoadConnectionDescription>()?.moveType == MovableMoveType.Bicycle;

    public BezierCurve CurveForNode(Node crossroads) => IsStart(crossroads) ? Curve! : Reverse!;

    /// <summary>Returns the points of the road with their curve parameters, starting at a crossroads.</summary>
    public IEnumerable<(Vector3 point, float t)> GetPointsForNode(Node crossroads) =>
        IsStart(crossroads) ? Points : Points.AsEnumerable().Reverse().Select(sample => (sample.point, 1 - sample.t));

    /// <summary>Returns the points of the left or right side of the road, starting at a crossroads.</summary>
    public IEnumerable<(Vector3 point, float t)> GetSide(Node crossroads, bool left) => GetSideForNode(crossroads, left ? RightSize : LeftSize);

    /// <summary>Does the same as <see cref="GetSide"/>, with <see cref="LeftSize"/> or <see cref="RightSize"/>.</summary>
    public IEnumerable<(Vector3 point, float t)> GetSideForNode(Node crossroads, float side)
    {
        var curve = CurveForNode(crossroads);
        return GetPointsForNode(crossroads).Select(sample => (sample.point + curve.Normalize(sample.t) * (side * Size), sample.t));
    }

    /// <summary>Sets the curve parameter at which the road's own surface begins. The parameter is 0 at the crossroads.</summary>
    public void CropForNode(Node crossroads, float t)
    {
        if (IsStart(crossroads))
            FromT = t;
        else
            ToT = 1 - t;
    }

    /// <summary>Shortens a raised edge of the road at a crossroads, so that it begins at the curve parameter <paramref name="crop"/>.</summary>
    public void SkipCurbside(Node crossroads, bool left, float crop)
    {
        var edge = GetEdge(crossroads, left);
        if (IsStart(crossroads))
            edge.FromT = crop;
        else
            edge.ToT = 1 - crop;
    }

    /// <summary>Sets the corner of a crossroads at which an edge meets that of another road.</summary>
    /// <remarks>The direction is the mean of both edges, away from the crossroads. Its length scales the width of the edge there.</remarks>
    public void JoinCurbside(Node crossroads, bool left, Vector3 point, Vector3 direction)
    {
        var edge = GetEdge(crossroads, left);
        if (IsStart(crossroads))
            edge.CornerFrom = (point, direction);
        else
            edge.CornerTo = (point, -direction);
    }

    /// <summary>Sets the raised edge around a corner of a crossroads. The road draws it together with its own edges.</summary>
    /// <remarks>The road is then drawn again even if only the crossroads has changed.</remarks>
    public void LinkRoad(Node crossroads, IEnumerable<Vector3> points, Vector3 dirFirst, Vector3 dirLast)
    {
        var edge = IsStart(crossroads) ? Left : Right;
        edge.Points = [.. points];
        edge.DirFirst = dirFirst;
        edge.DirLast = dirLast;
        Dirty = true;
    }

    /// <summary>Returns the edge points of a strip along the road, with their distance from its start and their curve parameter.</summary>
    /// <returns><c>left</c> and <c>right</c> are swapped when seen from the crossroads.</returns>
    public IEnumerable<(Vector3 right, Vector3 left, float offset, float t)> Stripe(Node crossroads, float fromT, float toT, float radius) =>
        CurveForNode(crossroads).Stripe(GetPointsForNode(crossroads).Crop(fromT, toT), radius);

    protected override void OnPrepare()
    {
        node.ResetCache();
        Curve = node.ToCurve();
        Reverse = Curve?.Reverse();
        Size = Curve == null ? 0 : MathF.Min(Curve.StartNode!.size, Curve.EndNode!.size);
        (FromT, ToT) = (0, 1);
        Points = [.. Curve?.IterateExt(.1f) ?? []];
        Left = new();
        Right = new();
    }

    /// <summary>Returns the left or right edge as seen from a crossroads. From the end of the road, the sides are the other way round.</summary>
    Porebrik GetEdge(Node crossroads, bool left) => left == IsStart(crossroads) ? Left : Right;

    bool IsStart(Node crossroads) => Curve!.StartNode == crossroads;
}
