namespace Corvane.World;

static class LimitedStep
{
    /// <summary>Returns a rotation between two others, at most <paramref name="degrees"/> away from the first.</summary>
    public static Quaternion Towards(Quaternion from, Quaternion to, float degrees)
    {
        float way = 2 * MathF.Acos(Math.Clamp(MathF.Abs(Quaternion.Dot(from, to)), 0, 1)) * 180 / MathF.PI;
        return way <= degrees || way < .01f ? to : Quaternion.Slerp(from, to, degrees / way);
    }

    /// <summary>Returns a position between two others, at most <paramref name="distance"/> away from the first.</summary>
    public static Vector3 Towards(Vector3 from, Vector3 to, float distance)
    {
        var way = to - from;
        float length = way.Length();
        return length <= distance || length < 1e-6f ? to : from + way / length * distance;
    }
}
