namespace Corvane.Gui;

/// <summary>A tooltip with a short text. Clicking it can run an action.</summary>
public sealed class MessageTooltip : TooltipBase, IPointerClick
{
    const float MaxWidth = 460;

    readonly Label _text;
    Action? _onClickAction;

    public MessageTooltip() : this(Lettering.Sentence("", 28)) { }

    MessageTooltip(Label text) : base(text)
    {
        _text = text;
        _text.Font = Fonts.Title;
        _text.MaxWidth = MaxWidth;
    }

    public void Show(UIRect target, LString message, Action? clickAction = null)
    {
        _text.Localized(message);
        _onClickAction = clickAction;
        base.Show(target, null);
    }

    public void OnPointerClick(PointerEvent e) => _onClickAction?.Invoke();
}
