namespace Corvane.Gui;

/// <summary>Shows a tooltip when the button on its object is clicked: <c>new RoundButton(...) { With = [new ButtonTooltipView(tooltip, Hint)] }</c>.</summary>
public sealed class ButtonTooltipView(MessageTooltip tooltip, Lkey message) : UIComponent, IPointerClick
{
    public void OnPointerClick(PointerEvent e) => tooltip.Show(Rect, message);
}
