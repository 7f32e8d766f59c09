namespace Corvane;

/// <summary>A pair of bounds in the design data. Nothing orders or checks them.</summary>
public struct Range(float min, float max)
{
    public float min = min;
    public float max = max;
}
