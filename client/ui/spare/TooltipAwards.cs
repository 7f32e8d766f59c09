namespace Corvane.Gui;

public sealed class TooltipAwards : TooltipWidget
{
    readonly LText _text = new(Lettering.Plain("", 26, Palette.Mocha));
    readonly ItemStackList _list = AwardsTooltip.NewList();

    public TooltipAwards()
    {
        With = [new Column { Gap = 8, Align = new(.5f) }];
        Children = [_text, _list];
    }

    /// <summary>Shows a list of rewards with a text above it, by default "Reward".</summary>
    public void SetData(IReadOnlyList<ItemStack> awards, LString? text = null)
    {
        _text.text = text ?? GlobalKeys.Reward;
        _list.SetData(awards);
    }
}
