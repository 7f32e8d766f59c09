namespace Corvane.Gui.Games;

/// <summary>Shows the name and the description of an item from an expedition.</summary>
public sealed class ExpeditionItemTooltip : TooltipBase
{
    const float TextWidth = 380;

    readonly Label _header, _desc;

    public ExpeditionItemTooltip() : this(Lettering.Plain("", 32), Lettering.Sentence("", 26, Palette.Mocha)) { }

    ExpeditionItemTooltip(Label header, Label desc) : base(header, desc)
    {
        (_header, _desc) = (header, desc);
        desc.MaxWidth = TextWidth;
        position = TooltipPosition.Right;
    }

    public void Show(UIRect target, ItemStack stack)
    {
        _header.Localized(stack.GetName());
        _desc.Localized(stack.GetDescription());
        Show(target, changeEvent: null);
    }
}
