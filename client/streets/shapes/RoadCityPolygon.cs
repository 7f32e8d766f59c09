using Corvane.World;

namespace Corvane.Streets;

/// <summary>Draws the road between two crossroads. This part contains its surface and its marking, the other part its kerbs.</summary>
/// <remarks>
/// <para>
/// The crossroads at both ends shorten the road, because roads overlap where they meet. So all roads are prepared first, then the crossroads are
/// drawn, and then the roads. <see cref="CityPolygonCombiner"/> takes care of that.
/// </para>
/// <para>
/// Methods with a crossroads as parameter describe the road as seen from there: curve parameters are 0 at that crossroads and 1 at the other end.
/// Everything else is as seen from the start of the road.
/// </para>
/// </remarks>
public sealed partial class RoadCityPolygon(Node node) : CityPolygon
{
    /// <summary>The edges of the road for <see cref="GetSideForNode"/>. Their names are from the view of traffic that arrives at the crossroads.</summary>
    public const float LeftSize = -1, RightSize = 1;

    /// <summary>The centre line of the road. Null if one of its ends isn't a crossroads: then the road isn't drawn, and crossroads ignore it.</summary>
    public BezierCurve? Curve { get; private set; }

    /// <summary>The centre line in the opposite direction.</summary>
    public BezierCurve? Reverse { get; private set; }

    /// <summary>Points of the centre line with their curve parameters. The crossroads use the same ones, so that there are no gaps.</summary>
    public (Vector3 point, float t)[] Points { get; private set; } = [];

    /// <summary>Half the width of the road, in world units.</summary>
    public float Size { get; private set; }

    /// <summary>The curve parameters between which the road draws its own surface. The crossroads draw the rest.</summary>
    public float FromT { get; private set; }
    public float ToT { get; private set; } = 1;

    internal bool IsBicycleRoad => node.Desc<RoadConnectionDescription>()?.moveType == MovableMoveType.Bicycle;

    /// <summary>The crossroads at the start of the road.</summary>
    Node Start => (Node)Curve!.StartNode!;

    public BezierCurve CurveForNode(Node crossroads) => crossroads == Start ? Curve! : Reverse!;

    public IEnumerable<(Vector3 point, float t)> GetPointsForNode(Node crossroads) =>
        crossroads == Start ? Points : Points.AsEnumerable().Reverse().Select(sample => (sample.point, 1 - sample.t));

    /// <summary>Returns the points of a line beside the centre line, such as an edge of the road.</summary>
    /// <param name="crossroads">The crossroads at which the line begins.</param>
    /// <param name="side">The distance from the centre line, in half road widths. It is positive to the left, as seen from the crossroads.</param>
    public IEnumerable<(Vector3 point, float t)> GetSideForNode(Node crossroads, float side)
    {
        var curve = CurveForNode(crossroads);
        return GetPointsForNode(crossroads).Select(sample => (sample.point + curve.Normalize(sample.t) * (side * Size), sample.t));
    }

    /// <summary>Returns the points at both edges of a strip along the road, with their distance from its start and their curve parameter.</summary>
    /// <returns>As with <see cref="LeftSize"/>, left and right are from the view of traffic that arrives at the crossroads.</returns>
    public IEnumerable<(Vector3 right, Vector3 left, float offset, float t)> Stripe(Node crossroads, float fromT, float toT, float radius) =>
        CurveForNode(crossroads).Stripe(GetPointsForNode(crossroads).Crop(fromT, toT), radius);

    /// <summary>Makes the road's own surface begin at a curve parameter, and leaves the part before it to the crossroads.</summary>
    public void CropForNode(Node crossroads, float t)
    {
        if (crossroads == Start)
            FromT = t;
        else
            ToT = 1 - t;
    }

    protected override void OnPrepare()
    {
        node.ResetCache();
        Curve = node.ToCurve();
        Reverse = Curve?.Reverse();
        Points = [.. Curve?.IterateExt(.1f) ?? []];
        Size = Curve == null ? 0 : MathF.Min(Curve.StartNode!.size, Curve.EndNode!.size);
        FromT = 0;
        ToT = 1;
        (Left, Right) = (new(), new());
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
        var stripe = Stripe(Start, FromT, ToT, Size).Select(edge => (edge.right, edge.left, edge.offset));
        meshBuilder.AddStripe(stripe, RoadGenerator.RoadUVGenerator(desc), lift: default);
    }

    /// <summary>Draws the marking along the whole road, including its ends that belong to the crossroads.</summary>
    void RoadMarking(MeshBuilder meshBuilder, RoadConnectionDescription desc)
    {
        if (desc.roadMarking is not { } marking)
            return;
        using var _ = meshBuilder.SubmeshScope((int)CityPolygonMeshMaterial.Marker);
        meshBuilder.AddMarking(Curve!, marking);
    }
}
