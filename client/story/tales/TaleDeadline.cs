namespace Corvane.Gui.Story;

/// <summary>The time that is left for an action, on its card. In the extra time after the deadline, a jumping warning takes its place.</summary>
sealed class TaleDeadline
{
    static readonly Flag Expiring = new("Expiring");

    /// <summary>Lets the warning jump while <see cref="DisplayTimer.SetExpiringState"/> sets the flag.</summary>
    static readonly AnimatorGraph Jumps = new(
        new AnimatorState("Calm", new Clip<UIComponent>(0, static (pill, _) => pill.Rect.Shift = default)) { Next = { [Expiring] = "Warning" } },
        new AnimatorState("Warning", Motions.Hopping) { Loops = true, Next = { [!Expiring] = "Calm" } });

    public TaleDeadline()
    {
        var time = new TimeLabel("", Palette.Cocoa, 28);
        Timer = new() { progressBar = new() { text = new LText(time), format = ProgressBarFormat.Timer } };
        Pill = new(46, time) { With = [Timer, new Animator(Jumps)] };
    }

    public Pill Pill { get; }
    public DisplayTimer Timer { get; }

    public void Show(TaleActionProgress action, Lkey warning)
    {
        Pill.Color = action.ExtraTime ? Tone.Berry.Light : Tone.Honey.Light;
        Timer.SetExpiringState(action.ExtraTime);
        if (action.ExtraTime)
        {
            // Stops the countdown, because it would replace the warning.
            Timer.StopAt(TimeRange.FromEnd(Timestamp.Now, action.duration));
            Timer.progressBar.text!.text = warning;
        }
        else if (action.finishTime.IsNull)
            // The deadline isn't set before the tutorial about timed actions. Until then, the whole time is left.
            Timer.StopAt(TimeRange.FromNow(action.duration));
        else
            Timer.range = TimeRange.FromEnd(action.finishTime, action.duration);
    }
}
