using System.Globalization;

namespace Corvane;

#pragma warning disable CS8981 // Named like the built-in number types.

/// <summary>
/// A signed number with 16 bits before and 16 after the point: the same on every machine. It wraps where it overflows,
/// and what can't be calculated is 0.
/// </summary>
/// <remarks>For the rules there is <see cref="Fix64"/>, with twice the bits.</remarks>
public readonly struct fix(int raw) : IEquatable<fix>, IComparable<fix>
{
    const int FractionBits = 16;
    const int One = 1 << FractionBits;

    public readonly int value = raw;

    public static implicit operator fix(int number) => new(number << FractionBits);

    public static explicit operator fix(float number) => new(IntMath.Truncate(number * One));

    public static fix operator +(fix a, fix b) => new(a.value + b.value);

    public static fix operator -(fix a, fix b) => new(a.value - b.value);

    /// <summary>Rounds down to the last bit.</summary>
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

    /// <summary>A double holds the shifted number and its root exactly, so this rounds down everywhere alike.</summary>
    public static fix Sqrt(fix a) => a.value <= 0 ? default : new((int)Math.Sqrt((long)a.value << FractionBits));

    public double ToDouble() => (double)value / One;

    public int CompareTo(fix other) => value.CompareTo(other.value);

    public bool Equals(fix other) => value == other.value;

    public override bool Equals(object? other) => other is fix number && Equals(number);

    public override int GetHashCode() => value;

    public override string ToString() => ToDouble().ToString(CultureInfo.InvariantCulture);
}
