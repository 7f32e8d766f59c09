namespace Corvane;

/// <summary>A minimum and a maximum in the configuration. This type doesn't check that they are in order.</summary>
public struct Range(float min, float max)
{
    public float min = min;
    public float max = max;
}
