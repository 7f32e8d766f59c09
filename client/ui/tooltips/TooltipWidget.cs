namespace Corvane.Gui;

/// <summary>A part of a <see cref="ConstructibleTooltip"/>.</summary>
public abstract class TooltipWidget : UIComponent
{
    public ConstructibleTooltip? tooltip { get; internal set; }
}
