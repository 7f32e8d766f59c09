namespace Corvane.Gui;

public static class Easing
{
    static readonly float ExpoCoef = MathF.Exp(5) - 1;

    /// <summary>Applies an easing curve to a value. Both the value and the result are between 0 and 1.</summary>
    public static float GetEasedValue(EaseType type, float linearValue) => ((int)type & 3) switch
    {
        _ when type == EaseType.Linear => linearValue,
        0 => 1 - Curve(type, 1 - linearValue),
        2 when linearValue > .5f => 1 - .5f * Curve(type, 2 * (1 - linearValue)),
        2 => .5f * Curve(type, 2 * linearValue),
        _ => Curve(type, linearValue),
    };

    static float Curve(EaseType type, float value) => ((int)type / 4) switch
    {
        1 => value * value,
        2 => (MathF.Exp(5 * value) - 1) / ExpoCoef,
        _ => value,
    };
}
