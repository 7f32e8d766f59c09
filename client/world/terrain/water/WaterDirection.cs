namespace Corvane.World;

/// <summary>The current of a river. <see cref="WaterRiverArea"/> stores its direction in the river's mesh, where the shader reads it.</summary>
public sealed class WaterDirection : Component
{
    /// <summary>The course of the river, downstream.</summary>
    public required Bezier3D bezier3D { get; init; }

    /// <summary>The course of the river as curves in world coordinates. They are computed only once, so <see cref="bezier3D"/> must not change.</summary>
    public IReadOnlyList<BezierCurve> GetGlobalCurves =>
        field ??= [.. MeshBuilder.GetCurves(Array.ConvertAll(bezier3D.points, bezier3D.Object.ToWorld)).OfType<BezierCurve>()];

    /// <summary>Returns the texture coordinates for a vertex of the river: its position (x and z), and the direction of the current there (x and z).</summary>
    public Vector4 GetUv(Vector3 position)
    {
        // Accurate to a ten-thousandth of a curve. That takes time, but each vertex needs it only once, when the mesh is built.
        var nearest = GetGlobalCurves.Select(curve => (Curve: curve, T: curve.NearInRange(position, 0, 1, steps: 10, depth: 3)))
            .MinBy(point => Vector3.DistanceSquared(position, point.Curve[point.T]));
        var direction = nearest.Curve.Direction(nearest.T);
        return new(position.X, position.Z, direction.X, direction.Z);
    }
}
