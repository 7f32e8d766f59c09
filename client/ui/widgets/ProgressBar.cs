namespace Corvane.Gui;

/// <summary>Shows a progress as a text, on a bar, or on a picture that is gradually revealed. Properties of parts that aren't needed stay null.</summary>
/// <param name="labelledBar">A bar that also shows the text, in its centre.</param>
public sealed class ProgressBar(Bar? labelledBar = null, ProgressBarFormat format = ProgressBarFormat.Relative)
{
    public const float defaultProgressDuration = .3f;

    /// <summary>The latest animation of the bar and the picture, or null if they changed immediately.</summary>
    Tween? _progressTween;

    /// <summary>The progress that the bar and the picture show at the moment, from 0 to 1.</summary>
    float _shownShare;

    public Bar? bar { get; init; } = labelledBar;
    public LText? text { get; init; } = labelledBar == null ? null : new LText(labelledBar.Label);
    public ProgressBarFormat format { get; set; } = format;

    /// <summary>A picture of which only the completed part is visible, or only the remaining part in <see cref="ProgressBarFormat.BarCountdown"/>.</summary>
    public Image? barImage { get; init; }

    /// <summary>The container of the text. With <see cref="ProgressBarFormat.Absolute"/>, it is only visible between the start and the end.</summary>
    public SceneObject? counterRoot { get; init; }

    /// <summary>The colour of the first number in <see cref="ProgressBarFormat.Relative"/>.</summary>
    public TextFieldColor color { get; set; }

    /// <summary>Changes the <see cref="format"/> to <see cref="ProgressBarFormat.Timer"/>, and shows how much of a time has passed.</summary>
    public void SetProgress(Duration remaining, Duration total)
    {
        format = ProgressBarFormat.Timer;
        SetProgress((total - remaining).value, total.value);
    }

    /// <summary>Shows how much of a time range has passed. In the formats that show a time, the text is the remaining time.</summary>
    public void SetProgress(TimeRange range) => SetProgress(range.timePassed.Clamp(Duration.Zero, range.duration).value, range.duration.value);

    /// <summary>Shows a progress, such as 3 of 10. For times, the values are seconds.</summary>
    /// <param name="useEasing">Whether the bar changes gradually. The text always changes immediately.</param>
    /// <param name="progress">The progress from 0 to 1, if it isn't <paramref name="current"/> divided by <paramref name="total"/>.</param>
    /// <param name="duration">The duration of a gradual change, in seconds. Null uses <see cref="defaultProgressDuration"/>.</param>
    /// <returns>The animation of the bar, or null if it changes immediately.</returns>
    public Tween? SetProgress(float current, float total, bool useEasing = false, float? progress = null, float? duration = null)
    {
        // 0 of 0 is an empty bar, not a full one.
        float share = progress ?? (total == 0 && current == 0 ? 0 : Math.Clamp(current / total, 0, 1));
        ChangeBar(share, useEasing ? duration ?? defaultProgressDuration : 0);
        ShowText(current, total, share);
        return _progressTween;
    }

    void ChangeBar(float share, float seconds)
    {
        Component? owner = bar != null ? bar : barImage;
        _progressTween?.Kill();
        _progressTween = seconds > 0 ? owner?.Animate(_shownShare, share, seconds, ShowBar) : null;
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
        text.text = ProgressText.Create(format, current, total, share, color);
        // Rounded like the number in the text.
        bool isBetween = MathF.Round(current) >= 1 && MathF.Round(current) < MathF.Round(total);
        counterRoot?.Active = format != ProgressBarFormat.Absolute || isBetween;
    }
}
