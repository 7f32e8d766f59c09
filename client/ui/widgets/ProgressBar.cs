using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>Shows how far something is: on a bar, on a picture that fills, in words, or on any of them together.</summary>
public sealed class ProgressBar
{
    public const float defaultProgressDuration = .3f;

    Tween? _progressTween;

    public ProgressBar()
    {
    }

    /// <summary>The usual case: a bar with the words in its middle.</summary>
    public ProgressBar(Bar bar, ProgressBarFormat format = ProgressBarFormat.Relative)
    {
        this.bar = bar;
        text = new LText(bar.Label);
        this.format = format;
    }

    public Bar? bar { get; init; }

    /// <summary>A picture that is seen up to where things are.</summary>
    public Image? barImage { get; init; }

    public LText? text { get; init; }

    /// <summary>Hidden together with the text.</summary>
    public SceneObject? counterRoot { get; init; }

    public ProgressBarFormat format { get; set; }

    /// <summary>Colours the first number of <see cref="ProgressBarFormat.Relative"/>.</summary>
    public TextFieldColor color { get; set; }

    /// <summary>Shows the time that is left of a whole as a clock.</summary>
    public void SetProgress(Duration remaining, Duration total)
    {
        format = ProgressBarFormat.Timer;
        SetProgress((total - remaining).value, total.value);
    }

    /// <summary>Shows how much of the range has passed.</summary>
    public void SetProgress(TimeRange range) =>
        SetProgress(range.timePassed.Clamp(Duration.Zero, range.duration).value, range.duration.value);

    /// <param name="current">How much there is.</param>
    /// <param name="total">Of how much.</param>
    /// <param name="useEasing">Whether the bar glides there.</param>
    /// <param name="progress">Where the bar stands, from 0 to 1, when that isn't the share of the two.</param>
    /// <param name="duration">Seconds of the glide.</param>
    /// <returns>The glide; null without one.</returns>
    public Tween? SetProgress(float current, float total, bool useEasing = false, float? progress = null, float? duration = null)
    {
        // 0 of 0 is an empty bar, not a full one.
        float share = progress ?? (total == 0 && current == 0 ? 0 : Math.Clamp(current / total, 0, 1));
        _progressTween?.Kill();
        _progressTween = null;
        ShowShare(share, useEasing ? duration ?? defaultProgressDuration : 0);
        if (text != null)
            ShowText(current, total, share);
        return _progressTween;
    }

    void ShowShare(float share, float seconds)
    {
        float fill = format == ProgressBarFormat.BarCountdown ? 1 - share : share;
        if (seconds > 0)
        {
            _progressTween = bar?.Animate(bar.Value, share, seconds, value => bar.Value = value);
            _progressTween = barImage?.FillTo(fill, seconds) ?? _progressTween;
            return;
        }
        bar?.Value = share;
        barImage?.Fill = fill;
    }

    void ShowText(float current, float total, float share)
    {
        int whole = (int)MathF.Round(current);
        counterRoot?.Active = format != ProgressBarFormat.Absolute || whole >= 1 && whole < (int)MathF.Round(total);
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
