namespace Cheats.Widgets;

public sealed class QualityCheats() : BaseCheatWidget(weight: 17)
{
    static readonly string[] Modes = Enum.GetNames<Quality.QualityLevel>();

    protected override void OnDraw(DebugGui gui)
    {
        int mode = Math.Max(0, Array.IndexOf(Enum.GetValues<Quality.QualityLevel>(), (Quality.QualityLevel)Quality.GetCurrentQuality()));
        if (!gui.Choice("Quality:", ref mode, Modes, columns: Modes.Length))
            return;
        Quality.SetQuality(Enum.Parse<Quality.QualityLevel>(Modes[mode]));
        UpdateLastUsedWidget();
    }
}
