namespace Corvane.Gui;

/// <summary>Shows whatever it was made of: <c>new SimpleTooltip(picture, text)</c>.</summary>
public sealed class SimpleTooltip(params ReadOnlySpan<UIComponent> content) : TooltipBase(content)
{
    public void Show(UIRect target) => Show(target, null);
}
