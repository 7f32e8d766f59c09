using Corvane;

namespace Cheats.Widgets;

public sealed class QualityCheats : BaseCheatWidget
{
    static readonly string[] Modes = Enum.GetNames<Quality.QualityLevel>();

    public override float Weight => 17;

    protected override void OnDraw(DebugGui gui)
    {
        int mode = Math.Max(0, Array.IndexOf(Enum.GetValues<Quality.QualityLevel>(), (Quality.QualityLevel)Quality.GetCurrentQuality()));
        if (!gui.Choice("Quality:", ref mode, Modes, columns: Modes.Length))
            return;
        Quality.SetQuality(Enum.Parse<Quality.QualityLevel>(Modes[mode]));
        UpdateLastUsedWidget();
    }
}
