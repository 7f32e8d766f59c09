namespace Corvane.Gui;

/// <summary>Describes a progress as a text, in the formats of a <see cref="ProgressBar"/>.</summary>
static class ProgressText
{
    /// <param name="current">The value that has been reached. In the formats that show a time, the seconds that have passed.</param>
    /// <param name="total">The value at which the progress is complete.</param>
    /// <param name="share">The progress from 0 to 1, for a percentage.</param>
    /// <param name="color">The colour of the first number in <see cref="ProgressBarFormat.Relative"/>.</param>
    public static LString? Create(ProgressBarFormat format, float current, float total, float share, TextFieldColor color)
    {
        var remaining = new Duration((int)(total - current));
        return format switch
        {
            // These numbers are rounded down, because a goal of 10 isn't reached at 9.6.
            ProgressBarFormat.Relative when color == TextFieldColor.none => GlobalKeys.Relative[(int)current, (int)total],
            ProgressBarFormat.Relative => GlobalKeys.RelativeWithColor[(int)current, (int)total, (LString)color.ToString()],
            ProgressBarFormat.Percentage => GlobalKeys.Percentage[(int)MathF.Round(share * 100)],
            ProgressBarFormat.Timer => new LDuration(remaining, Duration.Timer),
            ProgressBarFormat.Countdown or ProgressBarFormat.BarCountdown => new LDuration(remaining, Duration.Countdown),
            ProgressBarFormat.Absolute => (int)MathF.Round(current),
            _ => null,
        };
    }
}
