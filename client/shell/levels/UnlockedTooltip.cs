namespace Corvane.Gui.Shell;

/// <summary>Shows the name and the description of something that a new level unlocks.</summary>
public sealed class UnlockedTooltip : TooltipBase
{
    readonly Label _title, _description;

    public UnlockedTooltip() : this(Lettering.Plain("", 30), Lettering.Sentence("", 26)) { }

    UnlockedTooltip(Label title, Label description) : base(title, description)
    {
        _title = title;
        _description = description;
        description.MaxWidth = 420;
    }

    public void Show(UIRect parent, Lkey title, Lkey description)
    {
        _title.Localized(title);
        _description.Localized(description);
        Show(parent, null);
    }
}
