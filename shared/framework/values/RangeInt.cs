namespace Corvane;

/// <summary>A pair of whole bounds in the design data. Nothing orders or checks them; its readers say whether max belongs to it.</summary>
public struct RangeInt(int min, int max)
{
    public int min = min;
    public int max = max;
}
