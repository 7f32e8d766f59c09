using Corvane.World;

namespace Corvane.Streets;

/// <summary>Draws the road between two crossroads: its surface, its marking, and its kerbs (RoadCityPolygon.Curbsides.cs).</summary>
/// <remarks>Roads overlap where they meet. So the crossroads at both ends, which are drawn first, shorten them (RoadCityPolygon.Legs.cs).</remarks>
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
        if (desc.roadMarking is { } marking)
            using (meshBuilder.SubmeshScope((int)CityPolygonMeshMaterial.Marker))
                meshBuilder.AddMarking(Curve!, marking);
    }
}
