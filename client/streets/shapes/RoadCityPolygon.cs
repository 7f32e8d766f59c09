using Corvane.World;

namespace Corvane.Streets;

/// <summary>The road between two crossroads, which tell it where its surface and its edges end.</summary>
/// <remarks>Left and right count from either end: there, 1 stands for the side of the curve's normal and -1 for the other.</remarks>
public sealed class RoadCityPolygon(Node node) : CityPolygon
{
    /// <summary>One of its edges.</summary>
    public sealed class Porebrik
    {
        /// <summary>The part that is drawn.</summary>
        public float FromT, ToT = 1;

        /// <summary>Ends that it shares with the edge of another road: where, and halfway between both.</summary>
        public (Vector3 Point, Vector3 Direction)? CornerFrom, CornerTo;

        /// <summary>The way on around the corner of a crossroads.</summary>
        public Vector3[]? Points;

        /// <summary>How the corner begins and ends.</summary>
        public Vector3 DirFirst, DirLast;
    }

    public const float LeftSize = -1, RightSize = 1;

    /// <summary>None when one of its ends is no crossroads. Then nothing of it is drawn.</summary>
    public BezierCurve? Curve { get; private set; }

    /// <summary>The same road from its other end.</summary>
    public BezierCurve? Reverse { get; private set; }

    public (Vector3 point, float t)[] Points { get; private set; } = [];

    /// <summary>Each also holds the corner at one end: the first one that at the start.</summary>
    public Porebrik Left { get; private set; } = new();

    /// <inheritdoc cref="Left"/>
    public Porebrik Right { get; private set; } = new();

    /// <summary>Half its width.</summary>
    public float Size { get; private set; }

    /// <summary>Where the road's own surface begins; what lies before belongs to the crossroads.</summary>
    public float FromT { get; private set; }

    /// <summary>Where it ends.</summary>
    public float ToT { get; private set; } = 1;

    internal bool IsBicycleRoad => node.Desc<RoadConnectionDescription>()?.moveType == MovableMoveType.Bicycle;

    public BezierCurve CurveForNode(Node crossroads) => IsStart(crossroads) ? Curve! : Reverse!;

    /// <summary>From that crossroads on.</summary>
    public IEnumerable<(Vector3 point, float t)> GetPointsForNode(Node crossroads) =>
        IsStart(crossroads) ? Points : Points.AsEnumerable().Reverse().Select(sample => (sample.point, 1 - sample.t));

    /// <summary>One side of the road, from that crossroads on.</summary>
    public IEnumerable<(Vector3 point, float t)> GetSideForNode(Node crossroads, float side)
    {
        var curve = CurveForNode(crossroads);
        return GetPointsForNode(crossroads).Select(sample => (sample.point + curve.Normalize(sample.t) * (side * Size), sample.t));
    }

    /// <summary>The surface begins there, as seen from the crossroads.</summary>
    public void CropForNode(Node crossroads, float t)
    {
        if (IsStart(crossroads))
            FromT = t;
        else
            ToT = 1 - t;
    }

    /// <summary>An edge begins there, as seen from the crossroads.</summary>
    public void SkipCurbside(Node crossroads, bool left, float crop)
    {
        if (IsStart(crossroads))
            (left ? Left : Right).FromT = crop;
        else
            (left ? Right : Left).ToT = 1 - crop;
    }

    /// <summary>An edge meets that of another road there, as seen from the crossroads.</summary>
    /// <param name="crossroads">It tells.</param>
    /// <param name="left">Which edge.</param>
    /// <param name="point">Where they meet.</param>
    /// <param name="direction">Away from the crossroads, halfway between both. As many times longer than 1 as the edge is wider on the slant.</param>
    public void JoinCurbside(Node crossroads, bool left, Vector3 point, Vector3 direction)
    {
        if (IsStart(crossroads))
            (left ? Left : Right).CornerFrom = (point, direction);
        else
            (left ? Right : Left).CornerTo = (point, -direction);
    }

    /// <summary>Takes an edge on around the corner of a crossroads.</summary>
    public void LinkRoad(Node crossroads, IEnumerable<Vector3> points, Vector3 dirFirst, Vector3 dirLast)
    {
        var edge = IsStart(crossroads) ? Left : Right;
        (edge.Points, edge.DirFirst, edge.DirLast) = ([.. points], dirFirst, dirLast);
        Dirty = true;
    }

    /// <summary>A band on the road, from that crossroads on.</summary>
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
        (Left, Right) = (new(), new());
    }

    protected override void Generate(MeshBuilder meshBuilder, CityBuilder.VisibleModes mode)
    {
        if (Curve == null || node.Desc<RoadConnectionDescription>() is not { } desc || IsBicycleRoad && !mode.HasFlag(CityBuilder.VisibleModes.ShowBycicle))
            return;
        if (mode.HasFlag(CityBuilder.VisibleModes.Road) && !node.HasFlag(Node.NodeFlags.HideNode))
            // By the same points as the ends that the crossroads pave, or a gap would stay between them.
            meshBuilder.AddStripe(Stripe((Node)Curve.StartNode!, FromT, ToT, Size).Select(edge => (edge.right, edge.left, edge.offset)), RoadGenerator.RoadUVGenerator(desc), default);
        if (mode.HasFlag(CityBuilder.VisibleModes.RoadMarking))
            RoadMarking(meshBuilder, desc);
        if (mode.HasFlag(CityBuilder.VisibleModes.Curbside))
            Curbsides(meshBuilder, desc);
    }

    /// <summary>Along all of it, also where the crossroads begin.</summary>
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
        AddCurbside(meshBuilder, curbside, Left, RightSize, Node.NodeFlags.HideLeftCurbside);
        AddCurbside(meshBuilder, curbside, Right, LeftSize, Node.NodeFlags.HideRightCurbside);
    }

    void AddCurbside(MeshBuilder meshBuilder, CurbsideDescription curbside, Porebrik edge, float side, Node.NodeFlags hidden)
    {
        if (!node.HasFlag(hidden))
        {
            Vector3[] line = [.. GetSideForNode((Node)Curve!.StartNode!, side).Crop(edge.FromT, edge.ToT).Select(sample => sample.v)];
            if (line.Length > 1)
            {
                line[0] = edge.CornerFrom?.Point ?? line[0];
                line[^1] = edge.CornerTo?.Point ?? line[^1];
                RoadGenerator.GenerateCurbsideExt(meshBuilder, line, curbside, Color.White, loop: false, invertUV: side == LeftSize, edge.CornerFrom?.Direction, edge.CornerTo?.Direction);
            }
        }
        if (edge.Points != null)
            RoadGenerator.GenerateCurbsideExt(meshBuilder, edge.Points, curbside, Color.White, loop: false, invertUV: true, edge.DirFirst, edge.DirLast);
    }

    bool IsStart(Node crossroads) => Curve!.StartNode == crossroads;
}
