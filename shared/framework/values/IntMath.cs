namespace Corvane;

/// <summary>Integer arithmetic for the shared logic. It never throws, even for a division by 0 or for numbers out of range.</summary>
/// <remarks>Client and server therefore get the same result from any data.</remarks>
public static class IntMath
{
    /// <summary>Divides and rounds towards zero. A division by 0 gives 0.</summary>
    public static int Divide(int value, int divisor) => divisor switch
    {
        0 => 0,
        -1 => -value, // Dividing int.MinValue by -1 would throw; this wraps around.
        _ => value / divisor,
    };

    /// <summary>
    /// Returns the remainder of a division, with the sign of <paramref name="value"/>. A division by 0 gives
    /// <paramref name="value"/> itself.
    /// </summary>
    public static int Remainder(int value, int divisor) => divisor switch
    {
        0 => value,
        -1 => 0,
        _ => value % divisor,
    };

    /// <summary>Removes the fraction. Numbers out of range give the nearest integer, and NaN gives 0.</summary>
    /// <remarks>Positive infinity is an exception and gives <see cref="int.MinValue"/>. Saved games depend on that.</remarks>
    public static int Truncate(float value) => float.IsPositiveInfinity(value) ? int.MinValue : (int)value;

    /// <inheritdoc cref="Truncate(float)"/>
    public static int Truncate(double value) => double.IsPositiveInfinity(value) ? int.MinValue : (int)value;
}
