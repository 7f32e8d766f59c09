namespace Engine;

/// <summary>Converts angles in degrees to quaternions and back. Forward is +z, up is +y, and a positive angle around y turns forward to the right.</summary>
/// <remarks>The world is left-handed. The formulas of System.Numerics can be used unchanged.</remarks>
public static class Rotation
{
    const float ToRadians = MathF.PI / 180;

    /// <summary>Returns a rotation around the z axis, then the x axis, then the y axis.</summary>
    public static Quaternion FromDegrees(float x, float y, float z) => Quaternion.CreateFromYawPitchRoll(y * ToRadians, x * ToRadians, z * ToRadians);

    /// <summary>Returns the angles for which <see cref="FromDegrees"/> returns this rotation, each from 0 to less than 360.</summary>
    public static Vector3 ToDegrees(Quaternion rotation)
    {
        var q = Quaternion.Normalize(rotation);
        float sinX = 2 * (q.W * q.X - q.Y * q.Z);
        // If the object looks straight up or down, turning it around y or around z has the same effect. So y gets the whole angle, and z is 0.
        if (MathF.Abs(sinX) > .99999f)
            return new(Wrap(MathF.CopySign(90, sinX)), Wrap(2 * MathF.Atan2(q.Y, q.W) / ToRadians), 0);
        return new(
            Wrap(MathF.Asin(sinX) / ToRadians),
            Wrap(MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y)) / ToRadians),
            Wrap(MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z)) / ToRadians));
    }

    /// <summary>Returns the rotation that turns forward (+z) into the given direction.</summary>
    public static Quaternion Look(Vector3 direction, Vector3? up = null)
    {
        if (direction.LengthSquared() < 1e-12f)
            return Quaternion.Identity;
        var forward = Vector3.Normalize(direction);
        var right = Vector3.Cross(up ?? Vector3.UnitY, forward);
        // If the direction is parallel to "up", many rotations are possible, and any of them will do.
        if (right.LengthSquared() < 1e-8f)
            right = Vector3.Cross(MathF.Abs(forward.Y) > .5f ? new(0, 0, -forward.Y) : Vector3.UnitY, forward);
        right = Vector3.Normalize(right);
        var above = Vector3.Cross(forward, right);
        return Quaternion.CreateFromRotationMatrix(new(
            right.X, right.Y, right.Z, 0,
            above.X, above.Y, above.Z, 0,
            forward.X, forward.Y, forward.Z, 0,
            0, 0, 0, 1));
    }

    static float Wrap(float degrees) => degrees < 0 ? degrees + 360 : degrees;
}
