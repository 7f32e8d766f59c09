namespace Corvane.World;

static class LimitedStep
{
    /// <summary>Returns a rotation between two others, at most <paramref name="degrees"/> away from the first.</summary>
    public static Quaternion Towards(Quaternion from, Quaternion to, float degrees)
    {
        float difference = 2 * MathF.Acos(Math.Clamp(MathF.Abs(Quaternion.Dot(from, to)), 0, 1)) * 180 / MathF.PI;
        return difference <= degrees || difference < .01f ? to : Quaternion.Slerp(from, to, degrees / difference);
    }

    /// <summary>Returns a position between two others, at most <paramref name="distance"/> away from the first.</summary>
    public static Vector3 Towards(Vector3 from, Vector3 to, float distance)
    {
        var difference = to - from;
        float length = difference.Length();
        return length <= distance || length < 1e-6f ? to : from + difference / length * distance;
    }
}
