namespace Corvane.Gui;

/// <summary>Shows a progress on a bar, on a picture that is gradually revealed, as a text, or in several of these ways.</summary>
/// <param name="bar">A bar that also shows the text, in its centre. Null if the properties are set instead.</param>
public sealed class ProgressBar(Bar? bar = null, ProgressBarFormat format = ProgressBarFormat.Relative)
{
    public const float defaultProgressDuration = .3f;

    /// <summary>The latest animation of the bar and the picture, or null if they changed immediately.</summary>
    Tween? _progressTween;

    /// <summary>The progress that the bar and the picture show at the moment, from 0 to 1.</summary>
    float _shownShare;

    public Bar? bar { get; init; } = bar;

    /// <summary>A picture of which only the completed part is visible, or only the remaining part in <see cref="ProgressBarFormat.BarCountdown"/>.</summary>
    public Image? barImage { get; init; }

    public LText? text { get; init; } = bar == null ? null : new LText(bar.Label);

    /// <summary>The container of the text. With <see cref="ProgressBarFormat.Absolute"/>, it is hidden below 1 and when the progress is complete.</summary>
    public SceneObject? counterRoot { get; init; }

    public ProgressBarFormat format { get; set; } = format;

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
        float seconds = useEasing ? duration ?? defaultProgressDuration : 0;
        _progressTween?.Kill();
        _progressTween = seconds > 0 ? AnimateBar(share, seconds) : null;
        if (_progressTween == null)
            ShowBar(share);
        ShowText(current, total, share);
        return _progressTween;
    }

    Tween? AnimateBar(float share, float seconds) => ((Component?)bar ?? barImage)?.Animate(_shownShare, share, seconds, ShowBar);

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
        text.text = ProgressText.Create(format, current, total, share, color);
        float rounded = MathF.Round(current);
        counterRoot?.Active = format != ProgressBarFormat.Absolute || rounded >= 1 && rounded < MathF.Round(total);
    }
}
