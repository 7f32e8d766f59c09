using Corvane.Services;

namespace Cheats.Widgets;

/// <summary>Moves the game's clock forward, or freezes it.</summary>
public sealed class TimeCheats() : BaseCheatWidget("Time cheats", weight: 1)
{
    static readonly (string Name, Duration Time)[] Steps =
    [
        ("1m", Duration.Minutes(1)), ("10m", Duration.Minutes(10)), ("1h", Duration.Hours(1)), ("6h", Duration.Hours(6)),
        ("1d", Duration.Days(1)), ("30d", Duration.Days(30)),
    ];

    /// <summary>The time that is left until midnight after a click on "Next day", so that the developer can watch the day change.</summary>
    static readonly Duration BeforeMidnight = Duration.Seconds(10);

    protected override void OnDraw(DebugGui gui)
    {
        var status = Status.InstanceReadonly;
        gui.Text($"Now: {Timestamp.Now}");
        using (gui.BeginHorizontalWithLabel("Advance time", LabelWidth))
            foreach (var (name, time) in Steps)
                if (CheatButton(gui, name))
                    Advance(time);
        if (CheatButton(gui, "Next day"))
            AdvanceToMidnight();
        if (status.frozenTime.IsNull)
        {
            if (CheatButton(gui, "Freeze"))
                Send(Duration.Zero, Timestamp.Now).Forget();
        }
        else
        {
            gui.Text($"Freeze time: {status.frozenTime}");
            if (CheatButton(gui, "Unfreeze"))
                Send(GameTime.time - GameTime.realtime, Timestamp.Null).Forget();
        }
        if (status.timeDiff.IsZero)
            return;
        using var row = gui.BeginHorizontalWithLabel("Time diff", LabelWidth);
        gui.Text($"{status.timeDiff}");
        if (CheatButton(gui, "Reset"))
            Advance(-status.timeDiff);
    }

    static void Advance(Duration time) => Send(Status.InstanceReadonly.timeDiff + time, Timestamp.Null).Forget();

    static void AdvanceToMidnight()
    {
        var midnight = new Timestamp((GameTime.CurrentDay(Duration.Zero) + 1) * GameTime.DAY);
        var left = midnight - BeforeMidnight - Timestamp.Now;
        if (left > Duration.Zero)
            Advance(left);
    }

    static async Task Send(Duration diff, Timestamp frozenTime) => await new Cheat.UpdateTimeDiff { diff = diff, frozenTime = frozenTime };
}
