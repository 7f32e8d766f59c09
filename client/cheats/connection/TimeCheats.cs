using Corvane.Services;

namespace Cheats.Widgets;

/// <summary>Moves the game's clock forward, or freezes it. Moving a frozen clock also unfreezes it, and starts from the real time.</summary>
public sealed class TimeCheats() : BaseCheatWidget("Time cheats", weight: 1)
{
    static readonly (string Name, Duration Time)[] Steps =
    [
        ("1m", Duration.Minutes(1)), ("10m", Duration.Minutes(10)), ("1h", Duration.Hours(1)), ("6h", Duration.Hours(6)),
        ("1d", Duration.Days(1)), ("30d", Duration.Days(30)),
    ];

    protected override void OnDraw(DebugGui gui)
    {
        var status = Status.InstanceReadonly;
        gui.Text($"Now: {Timestamp.Now}");
        using (gui.BeginHorizontalWithLabel("Advance time", LabelWidth))
            foreach (var (name, time) in Steps)
                DrawClockButton(gui, name, diff: status.timeDiff + time);
        if (CheatButton(gui, "Next day"))
            AdvanceToMidnight();
        if (status.frozenTime.IsNull)
            DrawClockButton(gui, "Freeze", diff: Duration.Zero, frozenTime: Timestamp.Now);
        else
        {
            gui.Text($"Freeze time: {status.frozenTime}");
            // With this difference, the clock continues from the time at which it stands.
            DrawClockButton(gui, "Unfreeze", diff: GameTime.time - GameTime.realtime);
        }
        if (status.timeDiff.IsZero)
            return;
        using var row = gui.BeginHorizontalWithLabel("Time diff", LabelWidth);
        gui.Text($"{status.timeDiff}");
        DrawClockButton(gui, "Reset", diff: Duration.Zero);
    }

    /// <summary>Draws a button that replaces both settings of the clock.</summary>
    /// <param name="diff">How far the clock is ahead of the real time. Ignored while the clock is frozen.</param>
    /// <param name="frozenTime">The time at which the clock stands still. Without it, the clock runs.</param>
    void DrawClockButton(DebugGui gui, string text, Duration diff, Timestamp frozenTime = default)
    {
        if (CheatButton(gui, text))
            Send(diff, frozenTime).Forget();
    }

    /// <summary>Moves the running clock to 10 seconds before midnight (UTC), so that the developer can watch the day change. Never moves it back.</summary>
    static void AdvanceToMidnight()
    {
        var midnight = Timestamp.DayStart(GameTime.CurrentDay(Duration.Zero) + 1, Duration.Zero);
        var left = midnight - Duration.Seconds(10) - Timestamp.Now;
        if (left > Duration.Zero)
            Send(Status.InstanceReadonly.timeDiff + left, Timestamp.Null).Forget();
    }

    static async Task Send(Duration diff, Timestamp frozenTime) => await new Cheat.UpdateTimeDiff { diff = diff, frozenTime = frozenTime };
}
