namespace Engine;

public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;

    /// <summary>As seen from another space. Its direction isn't normalized, so distances mean the same in both.</summary>
    public Ray Transform(in Matrix4x4 way) => new(Vector3.Transform(Origin, way), Vector3.TransformNormal(Direction, way));

    /// <summary>False when the ray runs parallel to the plane or away from it.</summary>
    public bool Meets(Plane plane, out float distance)
    {
        float approach = Vector3.Dot(plane.Normal, Direction);
        distance = MathF.Abs(approach) < 1e-8f ? float.PositiveInfinity : -Plane.DotCoordinate(plane, Origin) / approach;
        if (distance >= 0 && float.IsFinite(distance))
            return true;
        distance = 0;
        return false;
    }
}
