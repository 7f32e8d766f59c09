namespace Corvane.Gui;

/// <summary>Shows a progress on a bar, as a text, and on a picture that is gradually revealed. Any of them can be null and is then left out.</summary>
/// <param name="labelledBar">The <see cref="bar"/>, if its label shows the <see cref="text"/>. Otherwise, leave it out and set the properties.</param>
public sealed class ProgressBar(Bar? labelledBar = null, ProgressBarFormat format = ProgressBarFormat.Relative)
{
    public const float defaultProgressDuration = .3f;

    /// <summary>The progress that the bar and the picture show at the moment, from 0 to 1. Gradual changes begin there.</summary>
    float _shownShare;
    Tween? _progressTween;

    public Bar? bar { get; init; } = labelledBar;
    public LText? text { get; init; } = labelledBar == null ? null : new LText(labelledBar.Label);
    public ProgressBarFormat format { get; set; } = format;

    /// <summary>A picture of which only the completed part is visible, or only the remaining part in <see cref="ProgressBarFormat.BarCountdown"/>.</summary>
    public Image? barImage { get; init; }

    /// <summary>The container of the text. <see cref="ProgressBarFormat.Absolute"/> hides it before the progress begins and when it is complete.</summary>
    public SceneObject? counterRoot { get; init; }

    /// <summary>The colour of the first number in <see cref="ProgressBarFormat.Relative"/>.</summary>
    public TextFieldColor color { get; set; }

    /// <summary>Shows a progress, such as 3 of 10. For times, the values are seconds.</summary>
    /// <param name="useEasing">Whether the bar and the picture change gradually. The text always changes immediately.</param>
    /// <param name="progress">The progress from 0 to 1, if it isn't <paramref name="current"/> divided by <paramref name="total"/>.</param>
    /// <param name="duration">The duration of a gradual change, in seconds. Null uses <see cref="defaultProgressDuration"/>.</param>
    /// <returns>The animation of the bar and the picture, or null if they changed immediately.</returns>
    public Tween? SetProgress(float current, float total, bool useEasing = false, float? progress = null, float? duration = null)
    {
        float share = progress ?? GetShare(current, total);
        ChangeBar(share, useEasing ? duration ?? defaultProgressDuration : 0);
        ShowText(current, total, share);
        return _progressTween;
    }

    /// <summary>Shows how much of a time range has passed. In the formats that show a time, the text is the remaining time.</summary>
    public void SetProgress(TimeRange range) => SetProgress(range.timePassed.Clamp(Duration.Zero, range.duration).value, range.duration.value);

    /// <summary>Shows how much of a time has passed, and the rest as a clock. Changes the <see cref="format"/> for all later calls, too.</summary>
    public void SetProgress(Duration remaining, Duration total)
    {
        format = ProgressBarFormat.Timer;
        SetProgress((total - remaining).value, total.value);
    }

    /// <summary>Returns the progress from 0 to 1. If the total is 0, any progress completes it.</summary>
    static float GetShare(float current, float total) => total != 0 ? Math.Clamp(current / total, 0, 1) : current > 0 ? 1 : 0;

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
        counterRoot?.Active = format != ProgressBarFormat.Absolute || IsUnderWay(current, total);
    }

    /// <summary>Returns whether the progress has begun and isn't complete. The values are rounded like the number in the text.</summary>
    static bool IsUnderWay(float current, float total) => MathF.Round(current) >= 1 && MathF.Round(current) < MathF.Round(total);
}
