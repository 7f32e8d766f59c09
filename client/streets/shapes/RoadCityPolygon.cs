using Corvane.World;

namespace Corvane.Streets;

/// <summary>Draws the road between two crossroads, which determine where its surface and its edges end.</summary>
/// <remarks>
/// <para>
/// Three steps must follow each other: <see cref="OnPrepare"/> resets the road, the crossroads at its ends are drawn and shorten it, and then
/// the road itself is drawn. <see cref="CityPolygonCombiner"/> takes care of that.
/// </para>
/// <para>Methods with a crossroads as parameter describe the road from there: curve parameters begin with 0, and <c>left</c> is the left edge.</para>
/// </remarks>
public sealed class RoadCityPolygon(Node node) : CityPolygon
{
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

    /// <summary>The sides of the road for <see cref="GetSideForNode"/>. The names are the wrong way round: <see cref="LeftSize"/> is the right side.</summary>
    public const float LeftSize = -1, RightSize = 1;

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

    /// <summary>Returns the points of one side of the road, starting at a crossroads.</summary>
    /// <param name="crossroads">One end of the road.</param>
    /// <param name="side"><see cref="RightSize"/> for the left side, <see cref="LeftSize"/> for the right side.</param>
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

    /// <summary>Shortens a raised edge of the road at a crossroads.</summary>
    /// <param name="crossroads">One end of the road.</param>
    /// <param name="left">Whether it is the left edge, as seen from the crossroads.</param>
    /// <param name="crop">The curve parameter at which the edge begins. 0 is at the crossroads.</param>
    public void SkipCurbside(Node crossroads, bool left, float crop)
    {
        if (IsStart(crossroads))
            (left ? Left : Right).FromT = crop;
        else
            (left ? Right : Left).ToT = 1 - crop;
    }

    /// <summary>Sets the corner at which an edge meets that of another road.</summary>
    /// <param name="crossroads">The crossroads with the corner.</param>
    /// <param name="left">Whether it is the left edge, as seen from the crossroads.</param>
    /// <param name="point">The position of the corner.</param>
    /// <param name="direction">The mean direction of both edges, away from the crossroads. Its length scales the width of the edge there.</param>
    public void JoinCurbside(Node crossroads, bool left, Vector3 point, Vector3 direction)
    {
        if (IsStart(crossroads))
            (left ? Left : Right).CornerFrom = (point, direction);
        else
            (left ? Right : Left).CornerTo = (point, -direction);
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

    /// <summary>Returns the two edges of a strip along the road.</summary>
    /// <param name="crossroads">The end of the road at which the curve parameters begin with 0.</param>
    /// <param name="fromT">The curve parameter at which the strip begins.</param>
    /// <param name="toT">The curve parameter at which the strip ends.</param>
    /// <param name="radius">Half the width of the strip, in world units.</param>
    /// <returns>
    /// Pairs of edge points, with their distance along the strip and their curve parameter. Note that <c>left</c> and <c>right</c> are
    /// swapped when seen from the crossroads.
    /// </returns>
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

    protected override void Generate(MeshBuilder meshBuilder, CityBuilder.VisibleModes mode)
    {
        if (Curve == null || node.Desc<RoadConnectionDescription>() is not { } desc)
            return;
        if (IsBicycleRoad && !mode.HasFlag(CityBuilder.VisibleModes.ShowBycicle))
            return;
        if (mode.HasFlag(CityBuilder.VisibleModes.Road) && !node.HasFlag(Node.NodeFlags.HideNode))
            AddSurface(meshBuilder, desc);
        if (mode.HasFlag(CityBuilder.VisibleModes.RoadMarking))
            RoadMarking(meshBuilder, desc);
        if (mode.HasFlag(CityBuilder.VisibleModes.Curbside))
            Curbsides(meshBuilder, desc);
    }

    void AddSurface(MeshBuilder meshBuilder, RoadConnectionDescription desc)
    {
        // Uses the same points as the crossroads do for the ends of the road. Otherwise, there would be gaps.
        var stripe = Stripe((Node)Curve!.StartNode!, FromT, ToT, Size);
        meshBuilder.AddStripe(stripe.Select(edge => (edge.right, edge.left, edge.offset)), RoadGenerator.RoadUVGenerator(desc), lift: default);
    }

    /// <summary>Draws the marking along the whole road, including its ends that belong to the crossroads.</summary>
    void RoadMarking(MeshBuilder meshBuilder, RoadConnectionDescription desc)
    {
        if (desc.roadMarking is not { } marking)
            return;
        using var _ = meshBuilder.SubmeshScope((int)CityPolygonMeshMaterial.Marker);
        meshBuilder.AddMarking(Curve!, marking);
    }

    void Curbsides(MeshBuilder meshBuilder, RoadConnectionDescription desc)
    {
        if (desc.connection is not CurbsideDescription curbside)
            return;
        using var _ = meshBuilder.SubmeshScope((int)CityPolygonMeshMaterial.Curbsides);
        if (!node.HasFlag(Node.NodeFlags.HideLeftCurbside))
            AddEdge(meshBuilder, curbside, Left, isLeft: true);
        AddCorner(meshBuilder, curbside, Left);
        if (!node.HasFlag(Node.NodeFlags.HideRightCurbside))
            AddEdge(meshBuilder, curbside, Right, isLeft: false);
        AddCorner(meshBuilder, curbside, Right);
    }

    /// <summary>Draws the raised edge along one side of the road.</summary>
    void AddEdge(MeshBuilder meshBuilder, CurbsideDescription curbside, Porebrik edge, bool isLeft)
    {
        var side = GetSideForNode((Node)Curve!.StartNode!, isLeft ? RightSize : LeftSize);
        Vector3[] line = [.. side.Crop(edge.FromT, edge.ToT).Select(sample => sample.v)];
        if (line.Length < 2)
            return;
        line[0] = edge.CornerFrom?.Point ?? line[0];
        line[^1] = edge.CornerTo?.Point ?? line[^1];
        RoadGenerator.GenerateCurbsideExt(
            meshBuilder, line, curbside, Color.White, loop: false, invertUV: !isLeft, edge.CornerFrom?.Direction, edge.CornerTo?.Direction);
    }

    /// <summary>Draws the raised edge around a corner of a crossroads, if there is one.</summary>
    static void AddCorner(MeshBuilder meshBuilder, CurbsideDescription curbside, Porebrik edge)
    {
        if (edge.Points != null)
            RoadGenerator.GenerateCurbsideExt(meshBuilder, edge.Points, curbside, Color.White, loop: false, invertUV: true, edge.DirFirst, edge.DirLast);
    }

    bool IsStart(Node crossroads) => Curve!.StartNode == crossroads;
}
