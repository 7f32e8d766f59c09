namespace Corvane.World;

/// <summary>Tells where a river runs.</summary>
public sealed class WaterDirection : Component
{
    BezierCurve[]? _globalCurves;

    /// <summary>The way of the water, downstream.</summary>
    public required Bezier3D bezier3D { get; init; }

    /// <summary>In the world. The way doesn't change.</summary>
    public IReadOnlyList<BezierCurve> GetGlobalCurves => _globalCurves ??= [.. MeshBuilder.GetCurves(Array.ConvertAll(bezier3D.points, bezier3D.Object.ToWorld)).OfType<BezierCurve>()];

    /// <returns>The place along x and z, and where the water runs there.</returns>
    public Vector4 GetUv(Vector3 position)
    {
        var nearest = GetGlobalCurves.Select(curve => (Curve: curve, T: curve.NearInRange(position, 0, 1, steps: 10, depth: 3)))
            .MinBy(place => Vector3.DistanceSquared(position, place.Curve[place.T]));
        var way = nearest.Curve.Direction(nearest.T);
        return new(position.X, position.Z, way.X, way.Z);
    }
}
