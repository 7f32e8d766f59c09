using Corvane.World;

namespace Corvane.Gui.World;

/// <summary>Shows the remaining time of a production or construction and, if possible, a button that ends it immediately.</summary>
public sealed class SpeedupBubble : UIComponent
{
    readonly Func<(Timestamp Finish, Duration Whole)?> _progress;
    readonly ISpeedable? _speedup;
    readonly Bar _bar = new(Tone.Honey, 40) { Rect = { Size = new(260, 40) } };
    readonly ProgressBar _time;

    /// <summary>Ignores clicks on the button at first, because the player may still be clicking what has opened the bubble.</summary>
    readonly ClickDelay _clickDelay = new();

    readonly ButtonLock _paying;

    /// <param name="icon">The name of the icon beside the title.</param>
    /// <param name="name">The title, such as the name of the product.</param>
    /// <param name="progress">Returns the end and the total duration of the wait, or null if the wait is over.</param>
    /// <param name="speedup">Lets the player pay diamonds to end the waiting time. Null if the wait can't be shortened.</param>
    public SpeedupBubble(string icon, LString name, Func<(Timestamp, Duration)?> progress, ISpeedable? speedup)
    {
        _progress = progress;
        _speedup = speedup;
        _time = new(_bar, ProgressBarFormat.Countdown);
        var title = new Panel { With = [new Row { Gap = 8, Align = new(.5f) }], Children = [Icons.Inline(icon, 64), Lettering.Plain("", 30).Localized(name)] };
        var middle = new Panel { With = [new Column { Gap = 8, Align = new(.5f) }], Children = [title, _bar, Button] };
        Bubble = new Bubble(middle) { TailLength = 26 }.OverCenter();
        Rect.Size = default;
        With = [_clickDelay];
        Children = [Bubble];
        Button.Object.Active = speedup != null;
        Button.Clicked = () => Speedup().Forget();
        _paying = new(Button);
    }

    /// <summary>Called when the waiting time is over, and again each second until the bubble is removed.</summary>
    public Action? Ended { get; init; }

    public BlockButton Button { get; } = new(Tone.Plum, radius: 20) { Glyph = "speedUp", Icon = "cash", FontSize = 30, Rect = { Size = new(260, 70) } };

    /// <summary>The visible bubble. Pass it to <see cref="WorldUIHolder.AddUI"/>, which keeps it inside the window.</summary>
    public Bubble Bubble { get; }

    protected override void OnEnable()
    {
        _clickDelay.Begin();
        OwnWhileEnabled(VornSchedule.EachSecond(Refresh));
        Refresh();
    }

    void Refresh()
    {
        if (_progress() is not { Finish: { Passed: false } finish } progress)
        {
            Ended?.Invoke();
            return;
        }
        _time.SetProgress(TimeRange.FromEnd(finish, progress.Whole));
        if (_speedup != null)
            Button.ShowSpeedupCost(_speedup.GetSpeedupCost());
    }

    async Task Speedup()
    {
        if (_progress() is not { Finish.Passed: false } || _paying.Locked)
            return;
        using (_paying.Lock())
        {
            bool isPaid = await _speedup!.DoSpeedup();
            if (isPaid)
                SoundConfig.C.buySpeedup.PlayOnceInUI();
            else if (!IsDestroyed)
                Button.Refuse();
        }
        if (!IsDestroyed)
            Refresh();
    }
}
