namespace Corvane.Gui;

/// <summary>A part of a <see cref="ConstructibleTooltip"/>.</summary>
public abstract class TooltipWidget : UIComponent
{
    /// <summary>The tooltip that contains this part.</summary>
    public ConstructibleTooltip? tooltip { get; internal set; }
}
