using Corvane.World;

namespace Corvane.Streets;

/// <summary>Draws the road between two crossroads. This part contains its surface and its marking, the other part its kerbs.</summary>
/// <remarks>Roads overlap where they meet, so the crossroads at both ends shorten them. <see cref="CityPolygonCombiner"/> draws the crossroads first.</remarks>
public sealed partial class RoadCityPolygon(Node node) : CityPolygon
{
    /// <summary>The road as seen from the crossroads at its start and at its end. Null before <see cref="OnPrepare"/>, and if one of them is missing.</summary>
    RoadLeg? _fromStart, _fromEnd;

    /// <summary>The centre line, from the start or from the end of the road. If it is null, the road isn't drawn, and crossroads ignore it.</summary>
    public BezierCurve? Curve => _fromStart?.Curve;
    public BezierCurve? Reverse => _fromEnd?.Curve;

    /// <summary>Points of <see cref="Curve"/> with their curve parameters.</summary>
    public (Vector3 point, float t)[] Points => _fromStart?.Points ?? [];

    /// <summary>Half the width of the road, in world units.</summary>
    public float Size => Curve == null ? 0 : MathF.Min(Curve.StartNode!.size, Curve.EndNode!.size);

    /// <summary>The parameters of <see cref="Curve"/> between which the road draws its own surface. The crossroads draw the rest.</summary>
    public float FromT => _fromStart?.Crop ?? 0;
    public float ToT => 1 - (_fromEnd?.Crop ?? 0);

    internal bool IsBicycleRoad => node.Desc<RoadConnectionDescription>()?.moveType == MovableMoveType.Bicycle;

    // The road as seen from one of its two crossroads, where curve parameters are 0 (see RoadLeg). Only available if Curve isn't null.

    internal RoadLeg GetLeg(Node crossroads) => crossroads == _fromStart!.Crossroads ? _fromStart : _fromEnd!;
    public BezierCurve CurveForNode(Node crossroads) => GetLeg(crossroads).Curve;
    public IEnumerable<(Vector3 point, float t)> GetPointsForNode(Node crossroads) => GetLeg(crossroads).Points;
    public void CropForNode(Node crossroads, float t) => GetLeg(crossroads).Crop = t;

    /// <summary>Returns the points of a line beside the centre line, such as an edge of the road.</summary>
    /// <param name="side">The distance from the centre line, in half road widths. It is positive to the left.</param>
    public IEnumerable<(Vector3 point, float t)> GetSideForNode(Node crossroads, float side) =>
        GetPointsForNode(crossroads).Select(sample => (sample.point + CurveForNode(crossroads).Normalize(sample.t) * (side * Size), sample.t));

    // Here, left and right are as traffic sees them that arrives at the crossroads: the edges for GetSideForNode, and both edges of a strip along the road.
    public const float LeftSize = -1, RightSize = 1;
    public IEnumerable<(Vector3 right, Vector3 left, float offset, float t)> Stripe(Node crossroads, float fromT, float toT, float radius) =>
        CurveForNode(crossroads).Stripe(GetPointsForNode(crossroads).Crop(fromT, toT), radius);

    protected override void OnPrepare()
    {
        node.ResetCache();
        _fromStart = node.ToCurve() is { } curve ? new(this, curve, [.. curve.IterateExt(step: .1f)]) : null;
        _fromEnd = _fromStart?.Reverse();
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
        var stripe = Curve!.Stripe(Points.Crop(FromT, ToT), Size).Select(edge => (edge.right, edge.left, edge.offset));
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
