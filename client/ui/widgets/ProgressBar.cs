namespace Corvane.Gui;

/// <summary>Shows a progress on a bar, on a picture that is gradually revealed, as a text, or in several of these ways.</summary>
public sealed class ProgressBar
{
    public const float defaultProgressDuration = .3f;

    /// <summary>The latest animation of the bar and the picture, or null if they changed immediately.</summary>
    Tween? _progressTween;

    /// <summary>The progress that the bar and the picture show at the moment, from 0 to 1.</summary>
    float _shownShare;

    public ProgressBar() { }

    /// <summary>Creates an instance for a bar with a text in its centre.</summary>
    public ProgressBar(Bar bar, ProgressBarFormat format = ProgressBarFormat.Relative)
    {
        this.bar = bar;
        text = new LText(bar.Label);
        this.format = format;
    }

    public Bar? bar { get; init; }

    /// <summary>A picture of which only the completed part is visible, or only the remaining part in <see cref="ProgressBarFormat.BarCountdown"/>.</summary>
    public Image? barImage { get; init; }

    public LText? text { get; init; }

    /// <summary>The container of the text. It is hidden while <see cref="ProgressBarFormat.Absolute"/> shows no number.</summary>
    public SceneObject? counterRoot { get; init; }

    public ProgressBarFormat format { get; set; }

    /// <summary>The colour of the first number in <see cref="ProgressBarFormat.Relative"/>.</summary>
    public TextFieldColor color { get; set; }

    /// <summary>Shows the remaining time as text, and on the bar how much of the time has passed.</summary>
    /// <remarks>Changes <see cref="format"/> to <see cref="ProgressBarFormat.Timer"/>, also for later calls of the other overloads.</remarks>
    public void SetProgress(Duration remaining, Duration total)
    {
        format = ProgressBarFormat.Timer;
        SetProgress((total - remaining).value, total.value);
    }

    /// <summary>Shows how much of a time range has passed. In the formats that show a time, the text is the remaining time.</summary>
    public void SetProgress(TimeRange range) =>
        SetProgress(range.timePassed.Clamp(Duration.Zero, range.duration).value, range.duration.value);

    /// <summary>Shows a progress.</summary>
    /// <param name="current">The value that has been reached. In the formats that show a time, the seconds that have passed.</param>
    /// <param name="total">The value at which the progress is complete.</param>
    /// <param name="useEasing">Whether the bar changes gradually. The text always changes immediately.</param>
    /// <param name="progress">The value of the bar and of a percentage, from 0 to 1. Null calculates it from the first two parameters.</param>
    /// <param name="duration">The duration of a gradual change, in seconds. Null uses <see cref="defaultProgressDuration"/>.</param>
    /// <returns>The animation of the bar, or null if it changes immediately.</returns>
    public Tween? SetProgress(float current, float total, bool useEasing = false, float? progress = null, float? duration = null)
    {
        // 0 of 0 is an empty bar, not a full one.
        float share = progress ?? (total == 0 && current == 0 ? 0 : Math.Clamp(current / total, 0, 1));
        MoveBar(share, useEasing ? duration ?? defaultProgressDuration : 0);
        ShowText(current, total, share);
        return _progressTween;
    }

    /// <summary>Moves the bar and the picture to a new progress, from where they are now. 0 seconds moves them immediately.</summary>
    void MoveBar(float share, float seconds)
    {
        _progressTween?.Kill();
        _progressTween = seconds > 0 ? ((Component?)bar ?? barImage)?.Animate(_shownShare, share, seconds, ShowBar) : null;
        if (_progressTween == null)
            ShowBar(share);
    }

    void ShowBar(float share)
    {
        _shownShare = share;
        bar?.Value = share;
        barImage?.Fill = format == ProgressBarFormat.BarCountdown ? 1 - share : share;
    }

    void ShowText(float current, float total, float share)
    {
        if (text == null)
            return;
        int rounded = (int)MathF.Round(current);
        counterRoot?.Active = format != ProgressBarFormat.Absolute || (rounded >= 1 && rounded < (int)MathF.Round(total));
        var remaining = new Duration((int)(total - current));
        text.text = format switch
        {
            // These numbers are rounded down, because a goal of 10 isn't reached at 9.6.
            ProgressBarFormat.Relative when color == TextFieldColor.none => GlobalKeys.Relative[(int)current, (int)total],
            ProgressBarFormat.Relative => GlobalKeys.RelativeWithColor[(int)current, (int)total, (LString)color.ToString()],
            ProgressBarFormat.Percentage => GlobalKeys.Percentage[(int)MathF.Round(share * 100)],
            ProgressBarFormat.Timer => new LDuration(remaining, Duration.Timer),
            ProgressBarFormat.Countdown or ProgressBarFormat.BarCountdown => new LDuration(remaining, Duration.Countdown),
            ProgressBarFormat.Absolute => rounded,
            _ => null,
        };
    }
}
