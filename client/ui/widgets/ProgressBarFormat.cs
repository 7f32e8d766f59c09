namespace Corvane.Gui;

/// <summary>What a <see cref="ProgressBar"/> says besides its bar.</summary>
public enum ProgressBarFormat
{
    /// <summary>"3/10".</summary>
    Relative,

    /// <summary>"30%".</summary>
    Percentage,

    /// <summary>What is left, as a clock: "01:30".</summary>
    Timer,

    NoText,

    /// <summary>What is left, in words: "1m 30s".</summary>
    Countdown,

    /// <summary>The same, and the picture empties instead of filling.</summary>
    BarCountdown,

    /// <summary>"3", but nothing at the beginning and at the end.</summary>
    Absolute,
}
