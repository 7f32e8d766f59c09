namespace Cheats.Widgets;

public sealed class TlECheats() : BaseCheatWidget(weight: 9)
{
    protected override void OnDraw(DebugGui gui)
    {
        if (!gui.Button("TLE"))
            return;
        new TLECheatsScreen().Show().Forget();
        UpdateLastUsedWidget();
    }
}
