namespace Corvane;

/// <summary>A minimum and a maximum in the configuration. Nothing checks that they are in order.</summary>
public struct Range(float min, float max)
{
    public float min = min;
    public float max = max;
}
