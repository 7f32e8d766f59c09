namespace Corvane.Gui;

public sealed class TooltipButton : TooltipWidget
{
    readonly BlockButton _button;

    public TooltipButton(Tone tone, LString text)
    {
        _button = new BlockButton(tone, radius: 20) { FontSize = 30 }.Localized(text);
        Rect.Size = new(280, 74);
        _button.Rect.Anchor = Anchor.Fill;
        _button.Rect.Margins = 0;
        Children = [_button];
    }

    public void SetData(Action? click, bool interactable = true)
    {
        _button.Clicked = click;
        _button.Interactable = interactable;
    }
}
