namespace Corvane;

public static partial class MathUtils
{
    public static Vector3 QuadraticBezier(Vector3 start, Vector3 end, Vector3 control, float t) =>
        (1 - t) * (1 - t) * start + 2 * (1 - t) * t * control + t * t * end;

    /// <summary>Moves a dragged value, and slows it down near its limits. It can reach a limit, but not pass it.</summary>
    /// <param name="extras">The distance from a limit at which the value starts to slow down.</param>
    public static float SmoothClamp(float value, float low, float high, float delta, float extras)
    {
        float moved = value + delta;
        bool nearsLow = delta < 0 && moved < low + extras, nearsHigh = delta > 0 && moved > high - extras;
        if (!nearsLow && !nearsHigh)
            return moved;
        // The closer the limit, the slower the value: at the distance "extras", it moves half as far as it is dragged.
        return float.Lerp(value, nearsLow ? low : high, Math.Clamp(.5f * MathF.Abs(delta) / extras, 0, 1));
    }

    /// <summary>Moves a value by its velocity for one frame. If the value is too close to a limit, it springs back instead.</summary>
    /// <param name="velocity">The velocity per second. The spring changes it.</param>
    /// <param name="extras">The minimum distance from a limit at which the value can rest.</param>
    /// <param name="elasticity">The approximate time in which the value springs back, in seconds.</param>
    /// <returns>Whether the value moved freely, without the spring.</returns>
    public static bool ElasticClamp(ref float value, ref float velocity, float low, float high, float extras, float elasticity, float deltaTime)
    {
        float softLow = low + extras, softHigh = high - extras;
        if (value < softLow && !Approximately(value, softLow))
            value = SmoothDamp(value, softLow, ref velocity, elasticity, deltaTime);
        else if (value > softHigh && !Approximately(value, softHigh))
            value = SmoothDamp(value, softHigh, ref velocity, elasticity, deltaTime);
        else
        {
            value += velocity * deltaTime;
            return true;
        }
        if (value < low || value > high)
        {
            velocity = 0;
            value = Math.Clamp(value, low, high);
        }
        return false;
    }

    /// <summary>Moves a value smoothly towards a target. Must be called in each frame.</summary>
    /// <param name="velocity">The current velocity. The caller must keep it from frame to frame.</param>
    /// <param name="smoothTime">The approximate time to the target, in seconds.</param>
    public static float SmoothDamp(float current, float target, ref float velocity, float smoothTime, float deltaTime)
    {
        if (deltaTime <= 0)
            return current;
        // The formula of a critically damped spring: the fastest one that doesn't swing around its target.
        float omega = 2 / MathF.Max(smoothTime, .0001f);
        float decay = MathF.Exp(-omega * deltaTime);
        float distance = current - target;
        float pull = (velocity + omega * distance) * deltaTime;
        velocity = (velocity - omega * pull) * decay;
        return target + (distance + pull) * decay;
    }

    /// <summary>Returns whether two numbers are equal except for rounding errors.</summary>
    public static bool Approximately(float a, float b) => MathF.Abs(a - b) <= 1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b));

    /// <summary>Converts a linear progress from 0 to 1 to one that is slower at both ends.</summary>
    public static float SmoothStep(float value)
    {
        value = Math.Clamp(value, 0, 1);
        return value * value * (3 - 2 * value);
    }
}
