using System.Globalization;

namespace Corvane;

/// <summary>A signed fixed-point number with 32 bits before and 32 bits after the point.</summary>
/// <remarks>The shared logic uses it where floating-point numbers could give different results on different machines.</remarks>
public readonly struct Fix64(long raw) : IEquatable<Fix64>, IComparable<Fix64>
{
    const int FractionBits = 32;
    const long FractionMask = (1L << FractionBits) - 1;

    public static readonly Fix64 Zero = new(0);
    public static readonly Fix64 One = new(1L << FractionBits);
    public static readonly Fix64 MaxValue = new(long.MaxValue);
    public static readonly Fix64 MinValue = new(long.MinValue);

    public long Raw { get; } = raw;

    public static implicit operator Fix64(int value) => new((long)value << FractionBits);

    /// <summary>Converts the exact value of the float, including its rounding error: 0.1f becomes 0.1000000015.</summary>
    public static explicit operator Fix64(float value) => new((long)(value * 4294967296f));

    /// <summary>Rounds down, also for negative numbers.</summary>
    public static explicit operator int(Fix64 value) => (int)(value.Raw >> FractionBits);

    public static explicit operator float(Fix64 value) => value.Raw / 4294967296f;

    public static explicit operator double(Fix64 value) => value.Raw / 4294967296d;

    public static Fix64 operator +(Fix64 a, Fix64 b) => Saturated((Int128)a.Raw + b.Raw);

    public static Fix64 operator -(Fix64 a, Fix64 b) => Saturated((Int128)a.Raw - b.Raw);

    public static Fix64 operator -(Fix64 a) => Saturated(-(Int128)a.Raw);

    /// <summary>Multiplies and rounds down to the last bit.</summary>
    public static Fix64 operator *(Fix64 a, Fix64 b) => Saturated((Int128)a.Raw * b.Raw >> FractionBits);

    /// <summary>Divides and rounds the last bit to the nearest value. Halves are rounded away from zero.</summary>
    public static Fix64 operator /(Fix64 a, Fix64 b)
    {
        if (b.Raw == 0)
            throw new DivideByZeroException();

        // Calculate one bit more than the result has, to round the result.
        Int128 twice = (Int128.Abs(a.Raw) << (FractionBits + 1)) / Int128.Abs(b.Raw);
        Int128 quotient = (twice + 1) >> 1;
        return Saturated(a.Raw < 0 == b.Raw < 0 ? quotient : -quotient);
    }

    public static bool operator ==(Fix64 a, Fix64 b) => a.Raw == b.Raw;

    public static bool operator !=(Fix64 a, Fix64 b) => a.Raw != b.Raw;

    public static bool operator <(Fix64 a, Fix64 b) => a.Raw < b.Raw;

    public static bool operator >(Fix64 a, Fix64 b) => a.Raw > b.Raw;

    public static bool operator <=(Fix64 a, Fix64 b) => a.Raw <= b.Raw;

    public static bool operator >=(Fix64 a, Fix64 b) => a.Raw >= b.Raw;

    public static Fix64 Abs(Fix64 value) => value.Raw < 0 ? -value : value;

    public static Fix64 Min(Fix64 a, Fix64 b) => a < b ? a : b;

    public static Fix64 Max(Fix64 a, Fix64 b) => a > b ? a : b;

    public static Fix64 Floor(Fix64 value) => new(value.Raw & ~FractionMask);

    public static Fix64 Ceiling(Fix64 value) =>
        (value.Raw & FractionMask) == 0 ? value : Floor(value) + One;

    /// <summary>Rounds to the nearest integer, and halves to the nearest even integer.</summary>
    public static Fix64 Round(Fix64 value)
    {
        const long half = 1L << (FractionBits - 1);
        long fraction = value.Raw & FractionMask;
        Fix64 floor = Floor(value);
        bool up = fraction > half || fraction == half && ((int)floor & 1) != 0;
        return up ? floor + One : floor;
    }

    public int CompareTo(Fix64 other) => Raw.CompareTo(other.Raw);

    public bool Equals(Fix64 other) => Raw == other.Raw;

    public override bool Equals(object? obj) => obj is Fix64 other && Equals(other);

    public override int GetHashCode() => Raw.GetHashCode();

    public override string ToString() => ((double)this).ToString(CultureInfo.InvariantCulture);

    static Fix64 Saturated(Int128 raw) =>
        raw > long.MaxValue ? MaxValue : raw < long.MinValue ? MinValue : new Fix64((long)raw);
}
