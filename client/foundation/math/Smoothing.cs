namespace Corvane;

public static partial class MathUtils
{
    public static Vector3 QuadraticBezier(Vector3 start, Vector3 end, Vector3 control, float t) =>
        (1 - t) * (1 - t) * start + 2 * (1 - t) * t * control + t * t * end;

    /// <summary>Moves a dragged value, and brakes it near its limits.</summary>
    /// <param name="value">Where it is.</param>
    /// <param name="low">Lower limit.</param>
    /// <param name="high">Upper limit.</param>
    /// <param name="delta">How far it is dragged.</param>
    /// <param name="extras">From that close to a limit on it brakes.</param>
    public static float SmoothClamp(float value, float low, float high, float delta, float extras)
    {
        if (delta < 0 && value + delta < low + extras)
            return float.Lerp(value, low, Math.Clamp(-.5f * delta / extras, 0, 1));
        if (delta > 0 && value + delta > high - extras)
            return float.Lerp(value, high, Math.Clamp(.5f * delta / extras, 0, 1));
        return value + delta;
    }

    /// <summary>Lets a value coast on for a frame, and springs it back when it has come too close to a limit.</summary>
    /// <param name="value">Where it is.</param>
    /// <param name="velocity">Its speed, which the spring changes.</param>
    /// <param name="low">Lower limit.</param>
    /// <param name="high">Upper limit.</param>
    /// <param name="extras">It rests no closer to a limit than that.</param>
    /// <param name="elasticity">Seconds in which it springs back, roughly.</param>
    /// <param name="deltaTime">Length of the frame.</param>
    /// <returns>It moves freely.</returns>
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

    /// <summary>A critically damped spring: reaches the target as fast as it can without swinging over.</summary>
    /// <param name="current">Where it is.</param>
    /// <param name="target">Where it goes.</param>
    /// <param name="velocity">Keep it from frame to frame.</param>
    /// <param name="smoothTime">Seconds that it takes, roughly.</param>
    /// <param name="deltaTime">Length of the frame.</param>
    public static float SmoothDamp(float current, float target, ref float velocity, float smoothTime, float deltaTime)
    {
        if (deltaTime <= 0)
            return current;
        float omega = 2 / MathF.Max(smoothTime, .0001f);
        float decay = MathF.Exp(-omega * deltaTime);
        float distance = current - target;
        float pull = (velocity + omega * distance) * deltaTime;
        velocity = (velocity - omega * pull) * decay;
        return target + (distance + pull) * decay;
    }

    /// <summary>They differ by rounding only.</summary>
    public static bool Approximately(float a, float b) => MathF.Abs(a - b) <= 1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b));

    /// <summary>From 0 to 1, slow at both ends.</summary>
    public static float SmoothStep(float value)
    {
        value = Math.Clamp(value, 0, 1);
        return value * value * (3 - 2 * value);
    }
}
