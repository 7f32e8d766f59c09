namespace Corvane.Gui;

/// <summary>The text that a <see cref="ProgressBar"/> shows.</summary>
public enum ProgressBarFormat
{
    /// <summary>The current and the total value, such as "3/10".</summary>
    Relative,

    /// <summary>The progress in percent, such as "30%".</summary>
    Percentage,

    /// <summary>The remaining time as a clock, such as "01:30".</summary>
    Timer,

    NoText,

    /// <summary>The remaining time with units, such as "1m 30s".</summary>
    Countdown,

    /// <summary>Like <see cref="Countdown"/>, but <see cref="ProgressBar.barImage"/> disappears gradually instead of being revealed.</summary>
    BarCountdown,

    /// <summary>The current value, such as "3". Below 1 and when complete, <see cref="ProgressBar.counterRoot"/> is hidden.</summary>
    Absolute,
}
