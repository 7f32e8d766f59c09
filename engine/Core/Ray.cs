namespace Engine;

public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;

    /// <summary>Returns the ray in another coordinate system. Its direction isn't normalised, so a distance means the same point on both rays.</summary>
    public Ray Transform(in Matrix4x4 transform) => new(Vector3.Transform(Origin, transform), Vector3.TransformNormal(Direction, transform));

    /// <summary>Returns whether the ray hits a plane, and at which distance. False if it runs parallel to the plane or away from it.</summary>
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
