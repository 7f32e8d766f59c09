namespace Corvane.Gui;

/// <summary>A button that can be added to a <see cref="ConstructibleTooltip"/>: <c>tooltip.Add(new TooltipButton(Tone.Leaf, text)).SetData(Buy)</c>.</summary>
public sealed class TooltipButton : TooltipWidget
{
    readonly BlockButton _button;

    public TooltipButton(Tone tone, LString text)
    {
        _button = new BlockButton(tone, radius: 20) { FontSize = 30 }.Localized(text);
        Rect.Size = new(280, 74);
        Children = [_button.In(Anchor.Fill)];
    }

    public void SetData(Action click, bool interactable = true)
    {
        _button.Clicked = click;
        _button.Interactable = interactable;
    }
}
