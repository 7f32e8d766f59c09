using Corvane.World;

namespace Corvane.Streets;

/// <summary>Draws the road between two crossroads, which determine where its surface and its edges end.</summary>
/// <remarks>
/// <para>
/// Three steps must follow each other: <see cref="OnPrepare"/> resets the road, the crossroads at its ends are drawn and shorten it, and then
/// the road itself is drawn. <see cref="CityPolygonCombiner"/> takes care of that.
/// </para>
/// <para>
/// <see cref="Left"/> and <see cref="Right"/> are the sides as seen from the start of the road. Methods with a crossroads as parameter describe the road
/// as seen from there: from its end, the sides are the other way round, and curve parameters also begin with 0.
/// </para>
/// <para>This part contains the shape of the road, which the crossroads change. The other part draws it.</para>
/// </remarks>
public sealed partial class RoadCityPolygon(Node node) : CityPolygon
{
    /// <summary>The sides for <see cref="GetSideForNode"/>. The names are the wrong way round: <see cref="LeftSize"/> is the right side.</summary>
    public const float LeftSize = -1, RightSize = 1;

    /// <summary>The raised edge along one side of the road. It also stores an edge around a corner, which the road only draws for a crossroads.</summary>
    /// <remarks>The corner doesn't depend on the side: <see cref="Left"/> has the one at the road's start, <see cref="Right"/> the one at its end.</remarks>
    public sealed class Porebrik
    {
        /// <summary>The curve parameters of the road at which the edge along it begins and ends.</summary>
        public float FromT, ToT = 1;

        /// <summary>The points at which the edge directly meets that of another road, with the mean direction of both. Null if there is none.</summary>
        public (Vector3 Point, Vector3 Direction)? JoinFrom, JoinTo;

        /// <summary>The points of the edge around the corner, which closes the gap to the next road. Null if there is no gap.</summary>
        public Vector3[]? Points;

        /// <summary>The directions of <see cref="Points"/> at their start and at their end.</summary>
        public Vector3 DirFirst, DirLast;
    }

    /// <summary>The curve of the road. Null if one of its ends isn't a crossroads; then the road isn't drawn.</summary>
    public BezierCurve? Curve { get; private set; }

    /// <summary>The curve of the road in the opposite direction. Null if <see cref="Curve"/> is null.</summary>
    public BezierCurve? Reverse { get; private set; }

    public (Vector3 point, float t)[] Points { get; private set; } = [];

    public Porebrik Left { get; private set; } = new();

    public Porebrik Right { get; private set; } = new();

    /// <summary>Half the width of the road, in world units.</summary>
    public float Size { get; private set; }

    /// <summary>The curve parameter at which the road's own surface begins. The part before it is drawn by the crossroads.</summary>
    public float FromT { get; private set; }

    /// <summary>The curve parameter at which the road's own surface ends.</summary>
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

    /// <summary>Sets the point at which an edge directly meets that of another road.</summary>
    /// <remarks>The direction is the mean of both edges, away from the crossroads. Its length scales the width of the edge there.</remarks>
    public void JoinCurbside(Node crossroads, bool left, Vector3 point, Vector3 direction)
    {
        var edge = GetEdge(crossroads, left);
        if (IsStart(crossroads))
            edge.JoinFrom = (point, direction);
        else
            edge.JoinTo = (point, -direction);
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
    /// <returns>As for curves, the points named <c>right</c> are on the left, as seen from the crossroads.</returns>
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

    Porebrik GetEdge(Node crossroads, bool left) => left == IsStart(crossroads) ? Left : Right;

    bool IsStart(Node crossroads) => Curve!.StartNode == crossroads;
}
