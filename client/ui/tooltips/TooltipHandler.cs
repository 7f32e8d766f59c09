namespace Corvane.Gui;

/// <summary>Shows a tooltip when its object is clicked.</summary>
public sealed class TooltipHandler : UIComponent, IPointerClick
{
    public ConstructibleTooltip? tooltip { get; init; }

    public void OnPointerClick(PointerEvent e) => tooltip?.Show(Rect, null);
}
