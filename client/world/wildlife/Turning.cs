namespace Corvane.World;

static class Turning
{
    /// <summary>Turns from one rotation towards another, by so many degrees at most.</summary>
    public static Quaternion Towards(Quaternion from, Quaternion to, float degrees)
    {
        float way = 2 * MathF.Acos(Math.Clamp(MathF.Abs(Quaternion.Dot(from, to)), 0, 1)) * 180 / MathF.PI;
        return way <= degrees || way < .01f ? to : Quaternion.Slerp(from, to, degrees / way);
    }

    /// <summary>Moves towards a point, by so far at most.</summary>
    public static Vector3 Towards(Vector3 from, Vector3 to, float distance)
    {
        var way = to - from;
        float length = way.Length();
        return length <= distance || length < 1e-6f ? to : from + way / length * distance;
    }
}
