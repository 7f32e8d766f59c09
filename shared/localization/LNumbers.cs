using System.Globalization;

namespace Corvane;

// Numbers as texts for players. In the names of these classes, L stands for localized and M for mutable.

/// <summary>An integer that is shown in groups of three digits: 1 234 567.</summary>
public class Lint(int value) : LString
{
    public static readonly Lint Zero = new(0);

    static readonly NumberFormatInfo Format = new() { NumberGroupSeparator = " ", NumberDecimalDigits = 0 };

    /// <summary>The culture of the whole client. It gives integers the same groups in other code, such as <c>$"{amount:N0}"</c>.</summary>
    public static CultureInfo Culture { get; } = new("") { NumberFormat = Format };

    public readonly int value = value;

    public override ILkey? keySource => null;

    public static string FormatInt(int number) => number.ToString("n", Format);

    public override string ToString() => FormatInt(value);
}

/// <summary>An integer that is shown up to a maximum, such as "99+".</summary>
public sealed class LintMax(int number, int max) : Lint(number)
{
    public readonly int max = max;

    public override string ToString() => value > max ? FormatInt(max) + "+" : base.ToString();
}

/// <summary>A number that can have decimals, such as 1.5.</summary>
public sealed class Lfloat(float value) : LString
{
    /// <summary>Seven digits, because more would show rounding errors.</summary>
    const string Format = "G7";

    public override ILkey? keySource => null;

    public static string FormatFloat(float number) => number.ToString(Format, CultureInfo.InvariantCulture);

    public override string ToString() => FormatFloat(value);
}

/// <summary>Like <see cref="Lfloat"/>, but the number can change while it is shown.</summary>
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
