namespace Cheats.Widgets;

/// <summary>Changes the graphics quality.</summary>
public sealed class QualityCheats() : BaseCheatWidget(weight: 17)
{
    static readonly Quality.QualityLevel[] Modes = Enum.GetValues<Quality.QualityLevel>();

    protected override void OnDraw(DebugGui gui)
    {
        var current = (Quality.QualityLevel)Quality.GetCurrentQuality();
        // The quality can also be a number between two levels. Then the first button is marked.
        int mode = Math.Max(0, Array.IndexOf(Modes, current));
        if (!gui.Choice("Quality:", ref mode, Enum.GetNames<Quality.QualityLevel>(), columns: Modes.Length))
            return;
        Quality.SetQuality(Modes[mode]);
        UpdateLastUsedWidget();
    }
}
