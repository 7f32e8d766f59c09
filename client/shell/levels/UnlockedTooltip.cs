namespace Corvane.Gui.Shell;

/// <summary>Shows the name and the description of something that a new level unlocks.</summary>
public sealed class UnlockedTooltip : TooltipBase
{
    readonly Label _title = Lettering.Plain("", 30), _description = Lettering.Sentence("", 26).WrappedAt(420);

    public UnlockedTooltip() => Bubble.Add(_title, _description);

    public void Show(UIRect parent, Lkey title, Lkey description)
    {
        _title.Localized(title);
        _description.Localized(description);
        Show(parent, null);
    }
}
