namespace Corvane.Gui;

/// <summary>A tooltip that always shows the same components: <c>new SimpleTooltip(picture, text)</c>.</summary>
public sealed class SimpleTooltip(params ReadOnlySpan<UIComponent> content) : TooltipBase(content)
{
    public void Show(UIRect target) => Show(target, null);
}
