/*
 * Holds added components in a row on the button's face and fades them together to 60% while
 * disabled.
 */
namespace Corvane.Gui;

/// <summary>A button that can contain any components.</summary>
public sealed class ProtoGuiButton : BlockControl
{
    /// <summary>
    /// Initialized before the base constructor runs, so even a Paint call from there finds it.
    /// </summary>
    readonly CanvasGroup _group = new();

    public ProtoGuiButton() : base(Tone.Leaf, radius: 24, lip: 9)
    {
        Rect.Size = new(300, 88);
        Content = new Panel { With = [_group, new Row { Gap = 10, Align = new(.5f), Padding = new(18, 0) }], Rect = { Anchor = Anchor.Fill, Margins = 0 } };
        Face.Object.AddChild(Content);
        Repaint();
    }

    public Panel Content { get; }

    protected override void Paint(Tone tone, bool enabled) => _group.Alpha = enabled ? 1 : .6f;
}
