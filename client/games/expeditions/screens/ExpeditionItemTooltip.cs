namespace Corvane.Gui.Games;

/// <summary>Shows the name and the description of an item from an expedition.</summary>
public sealed class ExpeditionItemTooltip : TooltipBase
{
    readonly Label _header = Lettering.Plain("", 32), _desc = Lettering.Sentence("", 26, Palette.Mocha).WrappedAt(380);

    public ExpeditionItemTooltip()
    {
        position = TooltipPosition.Right;
        Bubble.Add(_header, _desc);
    }

    public void Show(UIRect target, ItemStack stack)
    {
        _header.Localized(stack.GetName());
        _desc.Localized(stack.GetDescription());
        Show(target, changeEvent: null);
    }
}
