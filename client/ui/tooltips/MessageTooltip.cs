namespace Corvane.Gui;

/// <summary>A tooltip with a short text. Clicking it can run an action.</summary>
public sealed class MessageTooltip : TooltipBase, IPointerClick
{
    readonly Label _text = Lettering.Sentence("", 28);
    Action? _onClickAction;

    public MessageTooltip()
    {
        _text.Font = Fonts.Title;
        _text.MaxWidth = 460;
        Bubble.Add(_text);
    }

    /// <param name="clickAction">Called when the player clicks the tooltip, which stays open. Null does nothing.</param>
    public void Show(UIRect target, LString message, Action? clickAction = null)
    {
        _text.Localized(message);
        _onClickAction = clickAction;
        Show(target, changeEvent: null);
    }

    public void OnPointerClick(PointerEvent e) => _onClickAction?.Invoke();
}
