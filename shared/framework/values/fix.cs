using System.Globalization;

namespace Corvane;

#pragma warning disable CS8981 // Named like the built-in number types.

/// <summary>
/// A signed fixed-point number with 16 bits before and 16 bits after the point. Its results are the same on all
/// machines.
/// </summary>
/// <remarks>
/// Large results wrap around, and dividing by 0 gives 0. The shared logic uses <see cref="Fix64"/>, which
/// has twice as many bits.
/// </remarks>
public readonly struct fix(int raw) : IEquatable<fix>, IComparable<fix>
{
    const int FractionBits = 16;
    const int One = 1 << FractionBits;

    public readonly int value = raw;

    public static implicit operator fix(int number) => new(number << FractionBits);

    public static explicit operator fix(float number) => new(IntMath.Truncate(number * One));

    public static fix operator +(fix a, fix b) => new(a.value + b.value);

    public static fix operator -(fix a, fix b) => new(a.value - b.value);

    /// <summary>Multiplies and rounds down to the last bit.</summary>
    public static fix operator *(fix a, fix b) => new((int)((long)a.value * b.value >> FractionBits));

    public static fix operator /(fix a, fix b) =>
        b.value is 0 or int.MinValue ? default : new((int)(((long)a.value << FractionBits) / b.value));

    public static fix operator %(fix a, fix b) => new(IntMath.Remainder(a.value, b.value));

    public static bool operator ==(fix a, fix b) => a.value == b.value;

    public static bool operator !=(fix a, fix b) => a.value != b.value;

    public static bool operator <(fix a, fix b) => a.value < b.value;

    public static bool operator <=(fix a, fix b) => a.value <= b.value;

    public static bool operator >(fix a, fix b) => a.value > b.value;

    public static bool operator >=(fix a, fix b) => a.value >= b.value;

    public static fix Min(fix a, fix b) => a < b ? a : b;

    public static fix Max(fix a, fix b) => a > b ? a : b;

    /// <summary>Returns the square root, rounded down. A negative number gives 0.</summary>
    /// <remarks>The result is the same on all machines, because a double holds the intermediate numbers exactly.</remarks>
    public static fix Sqrt(fix a) => a.value <= 0 ? default : new((int)Math.Sqrt((long)a.value << FractionBits));

    public double ToDouble() => (double)value / One;

    public int CompareTo(fix other) => value.CompareTo(other.value);

    public bool Equals(fix other) => value == other.value;

    public override bool Equals(object? other) => other is fix number && Equals(number);

    public override int GetHashCode() => value;

    public override string ToString() => ToDouble().ToString(CultureInfo.InvariantCulture);
}
