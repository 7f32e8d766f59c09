namespace Corvane.Gui;

/// <summary>A tooltip whose content is built with a <see cref="ProtoGui"/>. Create it with <see cref="ProtoGui.Tooltip"/>.</summary>
public abstract class ProtoGuiTooltip : TooltipBase
{
    protected ProtoGuiTooltip() : this(new Panel { With = [new Column { Gap = 10, Align = new(.5f) }] }) { }

    ProtoGuiTooltip(Panel content) : base(content) => Content = content;

    internal Panel Content { get; }

    public void Show(UIRect target) => Show(target, null);

    /// <summary>Builds the content. Called once, when the tooltip is created.</summary>
    protected internal virtual void Fill(ProtoGui gui) { }
}
