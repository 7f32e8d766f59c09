namespace Corvane.Gui;

/// <summary>The layer behind the content of a screen. Behind a popup, it usually darkens the view, and clicking it closes the popup.</summary>
/// <remarks>While the screen is locked, this layer also blocks all clicks behind it, with the exceptions in <see cref="UpdateInput"/>.</remarks>
public sealed class PopupHider : UIComponent, IPointerClick
{
    /// <summary>The times in which a screen fades in and out, and the darkening behind it, in seconds.</summary>
    internal const float FadeTime = .2f, FadeOutTime = .14f;

    static readonly Color transparent = Palette.Dim.Fade(0), normal = Palette.Dim.Fade(.59f);

    readonly UIScreen _screen;
    readonly Image _graphics = new() { Color = transparent, TakesPointers = false };
    bool _isShown;

    public PopupHider(UIScreen screen)
    {
        _screen = screen;
        this.In(Anchor.Fill);
        // The canvas group of a locked screen ignores clicks, but this layer must still block them.
        With = [_graphics, new CanvasGroup { IgnoresAbove = true }];
    }

    /// <summary>Whether a click on this layer closes the screen. False while the screen opens, closes or is locked.</summary>
    public bool IsInteractable => _isShown && _screen is { active: true, Locked: false };

    /// <summary>Darkens the view and starts to accept clicks, if the mode requires this. Called when the screen opens.</summary>
    public void Setup(UIScreen.ScreenControlMode mode)
    {
        _isShown = mode is UIScreen.ScreenControlMode.Popup or UIScreen.ScreenControlMode.PopupFade;
        UpdateInput();
        if (mode == UIScreen.ScreenControlMode.PopupFade)
            _graphics.ColorTo(normal, FadeTime).InRealTime();
    }

    /// <summary>Removes the darkening and stops reacting to clicks. Called when the screen closes.</summary>
    public void Hide()
    {
        _isShown = false;
        UpdateInput();
        _graphics.ColorTo(transparent, FadeOutTime).InRealTime();
    }

    /// <summary>Updates whether the layer behind the screen's content receives clicks. Called when the screen is locked or unlocked.</summary>
    /// <remarks>A locked screen blocks clicks behind it. But while a screen with the mode None closes, the player can already use the world.</remarks>
    public void UpdateInput() =>
        _graphics.TakesPointers = _isShown
            || _screen is { Locked: true, KeepsEarlyPresses: false } and not { IsLeaving: true, screenControlMode: UIScreen.ScreenControlMode.None };

    public void OnPointerClick(PointerEvent e)
    {
        if (!TryClose())
            App.Pointers.Ignore(_screen.Object, "the screen is locked, opening or closing");
    }

    /// <summary>Passes a click outside the content to the screen, which usually closes. Does nothing if <see cref="IsInteractable"/> is false.</summary>
    /// <returns>Whether the screen has received the click, even if it ignores clicks at the moment.</returns>
    public bool TryClose()
    {
        if (!IsInteractable)
            return false;
        _screen.OutsideClick();
        return true;
    }
}
