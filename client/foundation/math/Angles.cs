namespace Corvane;

public static partial class MathUtils
{
    public static float Deg2Rad(float degrees) => degrees * (MathF.PI / 180);
    public static float Rad2Deg(float radians) => radians * (180 / MathF.PI);

    /// <summary>Converts a heading in degrees to a direction with length 1: 0 becomes (0, 1), and 90 becomes (1, 0).</summary>
    public static Vector2 ToVector2(float angle)
    {
        var (sin, cos) = MathF.SinCos(Deg2Rad(angle));
        return new(sin, cos);
    }

    /// <summary>Converts a heading in degrees to a direction. <paramref name="lastValue"/> is its y or, if <paramref name="useY"/> is true, its z.</summary>
    public static Vector3 ToVector3(float angle, bool useY = false, float lastValue = 0) => ToVector2(angle).ToVector3(useY, lastValue);

    /// <summary>Converts two angles in degrees to a direction.</summary>
    /// <param name="angle">The heading.</param>
    /// <param name="verticalAngle">The angle above the ground.</param>
    public static Vector3 ToVector3(float angle, float verticalAngle, float distance = 1)
    {
        var flat = ToVector2(angle);
        var (rise, length) = MathF.SinCos(Deg2Rad(verticalAngle));
        return new Vector3(flat.X * length, rise, flat.Y * length) * distance;
    }

    /// <summary>Returns the heading of a direction, from -180 to 180 degrees.</summary>
    public static float Angle(this Vector3 direction) => Rad2Deg(MathF.Atan2(direction.X, direction.Z));

    /// <inheritdoc cref="Angle(Vector3)"/>
    public static float Angle(this Vector2 direction) => Rad2Deg(MathF.Atan2(direction.X, direction.Y));

    /// <summary>Returns the heading of an object, from 0 to 360 degrees.</summary>
    public static float Angle(this SceneObject thing) => Rotation.ToDegrees(thing.WorldRotation).Y;

    /// <summary>Returns the angle between a direction and the ground, in degrees. It is positive if the direction points up.</summary>
    public static float VerticalAngle(this Vector3 direction) => Rad2Deg(MathF.Atan2(direction.Y, direction.ToVector2().Length()));

    public static Quaternion ToRotation(float angle) => Rotation.Look(ToVector3(angle));
    public static Quaternion ToRotation(float angle, float verticalAngle) => Rotation.Look(ToVector3(angle, verticalAngle));

    /// <summary>Returns the same angle as a number from -180 to 180 degrees.</summary>
    public static float NormalizeAngle(float angle) => LoopAngle(angle % 360);

    /// <summary>Adds or subtracts 360 degrees if the angle is below -180 or above 180 degrees.</summary>
    public static float LoopAngle(float angle) => angle > 180 ? angle - 360 : angle < -180 ? angle + 360 : angle;

    /// <summary>Returns the remainder of a division, which is never negative, unlike that of <c>%</c>.</summary>
    public static float Mod(float value, float div)
    {
        float rest = value % div;
        return rest < 0 ? rest + div : rest;
    }

    /// <summary>Returns whether a point is inside a cone on the ground. Points on its edges are outside.</summary>
    /// <param name="center">The tip of the cone.</param>
    /// <param name="midAngle">The heading of the cone's middle, in degrees.</param>
    /// <param name="coneAngle">The angle between both edges, in degrees.</param>
    public static bool InCone(Vector3 target, Vector3 center, float midAngle, float coneAngle) =>
        MathF.Abs(NormalizeAngle(Angle(target - center) - midAngle)) < coneAngle / 2;
}
