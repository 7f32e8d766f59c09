namespace Cheats.Widgets;

public sealed class TlECheats : BaseCheatWidget
{
    public override float Weight => 9;

    protected override void OnDraw(DebugGui gui)
    {
        if (!gui.Button("TLE"))
            return;
        new TLECheatsScreen().Show().Forget();
        UpdateLastUsedWidget();
    }
}
