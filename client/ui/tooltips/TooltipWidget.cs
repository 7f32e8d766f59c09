namespace Corvane.Gui;

/// <summary>One part of a <see cref="ConstructibleTooltip"/>.</summary>
public abstract class TooltipWidget : UIComponent
{
    /// <summary>The one that it belongs to.</summary>
    public ConstructibleTooltip? tooltip { get; internal set; }
}
