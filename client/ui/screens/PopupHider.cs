namespace Corvane.Gui;

/// <summary>The layer behind the content of a screen. Behind a popup, it usually darkens the view, and clicking it closes the popup.</summary>
/// <remarks>While the screen is locked, this layer also blocks all clicks behind it, unless <see cref="IsWorldUsable"/> is true.</remarks>
public sealed class PopupHider : UIComponent, IPointerClick
{
    /// <summary>The times in which a screen fades in and out, and the darkening behind it, in seconds.</summary>
    internal const float FadeTime = .2f, FadeOutTime = .14f;

    static readonly Color transparent = Palette.Dim.Fade(0), normal = Palette.Dim.Fade(.59f);

    readonly UIScreen _screen;
    readonly Image _graphics = new() { Color = transparent, TakesPointers = false };

    /// <summary>Whether the screen is an open popup. False as soon as it begins to close.</summary>
    bool _isPopupOpen;

    public PopupHider(UIScreen screen)
    {
        _screen = screen;
        this.In(Anchor.Fill);
        // The canvas group of a locked screen ignores clicks, but this layer must still block them.
        With = [_graphics, new CanvasGroup { IgnoresAbove = true }];
    }

    /// <summary>Whether the popup reacts to clicks on this layer. False while the popup opens, closes or is locked, and for other screens.</summary>
    public bool IsInteractable => _isPopupOpen && _screen is { active: true, Locked: false };

    /// <summary>Whether the player can use the world behind the screen, even while the screen is locked.</summary>
    bool IsWorldUsable => _screen.KeepsEarlyPresses || _screen is { IsLeaving: true, screenControlMode: UIScreen.ScreenControlMode.None };

    /// <summary>Prepares this layer for a screen that opens. Popups accept clicks outside them, and some also darken the view.</summary>
    public void Setup(UIScreen.ScreenControlMode mode)
    {
        _isPopupOpen = mode is UIScreen.ScreenControlMode.Popup or UIScreen.ScreenControlMode.PopupFade;
        UpdateInput();
        if (mode == UIScreen.ScreenControlMode.PopupFade)
            _graphics.ColorTo(normal, FadeTime).InRealTime();
    }

    /// <summary>Removes the darkening and stops reacting to clicks. Called when the screen closes.</summary>
    public void Hide()
    {
        _isPopupOpen = false;
        UpdateInput();
        _graphics.ColorTo(transparent, FadeOutTime).InRealTime();
    }

    /// <summary>Updates whether this layer receives clicks, instead of what is behind it. Called when the screen is locked or unlocked.</summary>
    public void UpdateInput() => _graphics.TakesPointers = _isPopupOpen || _screen.Locked && !IsWorldUsable;

    public void OnPointerClick(PointerEvent e)
    {
        if (!TryClickOutside())
            App.Pointers.Ignore(_screen.Object, "the screen is locked, opening or closing");
    }

    /// <summary>Tells a popup that the player has clicked outside it. Most popups then close.</summary>
    /// <returns>False if the screen doesn't accept such clicks now, see <see cref="IsInteractable"/>.</returns>
    public bool TryClickOutside()
    {
        if (!IsInteractable)
            return false;
        _screen.OutsideClick();
        return true;
    }
}
