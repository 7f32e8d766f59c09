namespace Corvane;

/// <summary>
/// The integer arithmetic of the game's rules: never throws, and wraps in 32 bits, so that a client and a server
/// get the same result from any data.
/// </summary>
public static class IntMath
{
    /// <summary>Quotient towards zero; 0 for a divisor of 0.</summary>
    public static int Divide(int value, int divisor) => divisor switch
    {
        0 => 0,
        -1 => -value, // The smallest integer by -1 throws in C#; here it wraps.
        _ => value / divisor,
    };

    /// <summary>Remainder with the sign of the value; the value itself for a divisor of 0.</summary>
    public static int Remainder(int value, int divisor) => divisor switch
    {
        0 => value,
        -1 => 0,
        _ => value % divisor,
    };

    /// <summary>
    /// Cuts the fraction off. Beyond the range it gives the nearer bound, for NaN 0, and for positive infinity the
    /// lowest integer: saved games rely on that.
    /// </summary>
    public static int Truncate(float value) => float.IsPositiveInfinity(value) ? int.MinValue : (int)value;

    /// <inheritdoc cref="Truncate(float)"/>
    public static int Truncate(double value) => double.IsPositiveInfinity(value) ? int.MinValue : (int)value;
}
