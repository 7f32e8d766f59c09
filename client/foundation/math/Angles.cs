namespace Corvane;

public static partial class MathUtils
{
    public static float Deg2Rad(float degrees) => degrees * (MathF.PI / 180);

    public static float Rad2Deg(float radians) => radians * (180 / MathF.PI);

    /// <summary>The direction of a heading.</summary>
    public static Vector2 ToVector2(float angle)
    {
        var (sin, cos) = MathF.SinCos(Deg2Rad(angle));
        return new(sin, cos);
    }

    /// <inheritdoc cref="ToVector2(float)"/>
    public static Vector3 ToVector3(float angle, bool useY = false, float lastValue = 0) => ToVector2(angle).ToVector3(useY, lastValue);

    /// <param name="angle">Heading.</param>
    /// <param name="verticalAngle">Above the ground.</param>
    /// <param name="distance">Length of the result.</param>
    public static Vector3 ToVector3(float angle, float verticalAngle, float distance = 1)
    {
        var flat = ToVector2(angle);
        var (rise, length) = MathF.SinCos(Deg2Rad(verticalAngle));
        return new Vector3(flat.X * length, rise, flat.Y * length) * distance;
    }

    /// <summary>Heading of a direction, from -180 to 180.</summary>
    public static float Angle(this Vector3 direction) => Rad2Deg(MathF.Atan2(direction.X, direction.Z));

    /// <inheritdoc cref="Angle(Vector3)"/>
    public static float Angle(this Vector2 direction) => Rad2Deg(MathF.Atan2(direction.X, direction.Y));

    /// <summary>Heading of an object, from 0 up to 360.</summary>
    public static float Angle(this SceneObject thing) => Rotation.ToDegrees(thing.WorldRotation).Y;

    /// <summary>Above the ground.</summary>
    public static float VerticalAngle(this Vector3 direction) =>
        Rad2Deg(MathF.Atan2(direction.Y, direction.ToVector2().Length()));

    public static Quaternion ToRotation(float angle) => Rotation.Look(ToVector3(angle));

    public static Quaternion ToRotation(float angle, float verticalAngle) => Rotation.Look(ToVector3(angle, verticalAngle));

    /// <summary>The same direction, from -180 to 180.</summary>
    public static float NormalizeAngle(float angle) => LoopAngle(angle % 360);

    /// <summary>Takes a full turn off what is more than half a turn.</summary>
    public static float LoopAngle(float angle) => angle > 180 ? angle - 360 : angle < -180 ? angle + 360 : angle;

    /// <summary>The remainder that is never negative.</summary>
    public static float Mod(float value, float div)
    {
        float rest = value % div;
        return rest < 0 ? rest + div : rest;
    }

    /// <summary>The edge itself lies outside.</summary>
    /// <param name="target">What may lie in the cone.</param>
    /// <param name="center">Its tip.</param>
    /// <param name="midAngle">Heading of its middle.</param>
    /// <param name="coneAngle">Its opening.</param>
    public static bool InCone(Vector3 target, Vector3 center, float midAngle, float coneAngle) =>
        MathF.Abs(NormalizeAngle(Angle(target - center) - midAngle)) < coneAngle / 2;
}
