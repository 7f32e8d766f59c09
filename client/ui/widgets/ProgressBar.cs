namespace Corvane.Gui;

/// <summary>Shows a progress on a bar, on a picture that is gradually revealed, as a text, or in several of these ways.</summary>
public sealed class ProgressBar
{
    public const float defaultProgressDuration = .3f;

    Tween? _progressTween;

    /// <summary>The progress that the bar and the picture show, from 0 to 1.</summary>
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

    /// <summary>Shows how much of a time range has passed.</summary>
    public void SetProgress(TimeRange range) =>
        SetProgress(range.timePassed.Clamp(Duration.Zero, range.duration).value, range.duration.value);

    /// <summary>Shows a progress.</summary>
    /// <param name="current">The value that has been reached. In the formats that show a time, the seconds that have passed.</param>
    /// <param name="total">The value at which the progress is complete.</param>
    /// <param name="useEasing">Whether the bar changes gradually. The text always changes immediately.</param>
    /// <param name="progress">The value of the bar and of a percentage, from 0 to 1. Null calculates it from the first two parameters.</param>
    /// <param name="duration">The duration of the gradual change, in seconds. Null uses <see cref="defaultProgressDuration"/>.</param>
    /// <returns>The animation of the bar, or null if it changes immediately.</returns>
    public Tween? SetProgress(float current, float total, bool useEasing = false, float? progress = null, float? duration = null)
    {
        // 0 of 0 is an empty bar, not a full one.
        float share = progress ?? (total == 0 && current == 0 ? 0 : Math.Clamp(current / total, 0, 1));
        float seconds = useEasing ? duration ?? defaultProgressDuration : 0;
        _progressTween?.Kill();
        _progressTween = seconds > 0 ? ((Component?)bar ?? barImage)?.Animate(_shownShare, share, seconds, ShowBar) : null;
        if (_progressTween == null)
            ShowBar(share);
        if (text != null)
            ShowText(current, total, share);
        return _progressTween;
    }

    void ShowBar(float share)
    {
        _shownShare = share;
        bar?.Value = share;
        barImage?.Fill = format == ProgressBarFormat.BarCountdown ? 1 - share : share;
    }

    void ShowText(float current, float total, float share)
    {
        // Relative doesn't round its numbers: a goal of 10 isn't reached at 9.6.
        int whole = (int)MathF.Round(current);
        bool isBetween = whole >= 1 && whole < (int)MathF.Round(total);
        counterRoot?.Active = format != ProgressBarFormat.Absolute || isBetween;
        text!.text = format switch
        {
            ProgressBarFormat.Relative when color == TextFieldColor.none => GlobalKeys.Relative[(int)current, (int)total],
            ProgressBarFormat.Relative => GlobalKeys.RelativeWithColor[(int)current, (int)total, (LString)color.ToString()],
            ProgressBarFormat.Percentage => GlobalKeys.Percentage[(int)MathF.Round(share * 100)],
            ProgressBarFormat.Timer => new LDuration(new((int)(total - current)), Duration.Timer),
            ProgressBarFormat.Countdown or ProgressBarFormat.BarCountdown => new LDuration(new((int)(total - current)), Duration.Countdown),
            ProgressBarFormat.Absolute => whole,
            _ => null,
        };
    }
}
