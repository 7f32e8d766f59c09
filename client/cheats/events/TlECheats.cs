namespace Cheats.Widgets;

/// <summary>Opens the window for time-limited events (TLE), which are events with a leaderboard.</summary>
public sealed class TlECheats() : BaseCheatWidget(weight: 9)
{
    protected override void OnDraw(DebugGui gui)
    {
        if (CheatButton(gui, "TLE"))
            new TLECheatsScreen().Show().Forget();
    }
}
