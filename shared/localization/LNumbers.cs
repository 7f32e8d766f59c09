using System.Globalization;

namespace Corvane;

/// <summary>A whole number as players see it: 1 234 567.</summary>
public class Lint(int value) : LString
{
    public static readonly Lint Zero = new(0);

    static readonly NumberFormatInfo Format = new() { NumberGroupSeparator = " ", NumberDecimalDigits = 0 };

    /// <summary>Formats numbers like this, too: 1 234 567 and 0.5.</summary>
    public static CultureInfo Culture { get; } = new("") { NumberFormat = Format };

    public readonly int value = value;

    public override ILkey? keySource => null;

    public static string FormatInt(int number) => number.ToString("n", Format);

    public override string ToString() => FormatInt(value);
}

/// <summary>A number that is shown up to a limit: 99+.</summary>
public sealed class LintMax(int value, int max) : Lint(value)
{
    public readonly int max = max;

    public override string ToString() => value > max ? FormatInt(max) + "+" : base.ToString();
}

public sealed class Lfloat(float value) : LString
{
    /// <summary>More digits would show how inexact the number is.</summary>
    const string Format = "G7";

    public override ILkey? keySource => null;

    public static string FormatFloat(float number) => number.ToString(Format, CultureInfo.InvariantCulture);

    public override string ToString() => FormatFloat(value);
}

/// <summary>A number that changes while it is shown.</summary>
public sealed class LMfloat(float value) : LMutString
{
    public float value { get; private set; } = value;

    public override ILkey? keySource => null;

    public void SetValue(float number)
    {
        value = number;
        DispatchChanges();
    }

    public override string ToString() => Lfloat.FormatFloat(value);
}
