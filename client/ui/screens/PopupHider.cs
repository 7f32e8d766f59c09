using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>Lies behind what a screen shows. Behind a popup it takes the taps beside it, which close the popup, and mostly it is a veil.</summary>
/// <remarks>While the screen is locked, it keeps all taps from what lies behind, unless that hands them on to the screen.</remarks>
public sealed class PopupHider : UIComponent, IPointerClick
{
    const float FadeTime = .2f, FadeOutTime = .14f;

    static readonly Color transparent = Palette.Dim.Fade(0), normal = Palette.Dim.Fade(.59f);

    readonly UIScreen _screen;
    readonly Image _graphics = new() { Color = transparent, TakesPointers = false };
    bool _isShown;

    public PopupHider(UIScreen screen)
    {
        _screen = screen;
        Rect.Anchor = Anchor.Fill;
        Rect.Margins = 0;
        With = [_graphics, new CanvasGroup { IgnoresAbove = true }];
    }

    /// <summary>A tap on it closes the screen: not while that opens, closes or works.</summary>
    public bool IsInteractable => _isShown && _screen is { active: true, Locked: false };

    /// <summary>The screen opens.</summary>
    public void Setup(UIScreen.ScreenControlMode mode)
    {
        _isShown = mode is UIScreen.ScreenControlMode.Popup or UIScreen.ScreenControlMode.PopupFade;
        UpdateInput();
        if (mode == UIScreen.ScreenControlMode.PopupFade)
            _graphics.ColorTo(normal, FadeTime).InRealTime();
    }

    /// <summary>The screen closes.</summary>
    public void Hide()
    {
        _isShown = false;
        UpdateInput();
        _graphics.ColorTo(transparent, FadeOutTime).InRealTime();
    }

    /// <summary>The screen was locked or unlocked.</summary>
    public void UpdateInput() => _graphics.TakesPointers = _isShown || _screen is { Locked: true, KeepsEarlyPresses: false } and not { IsLeaving: true, screenControlMode: UIScreen.ScreenControlMode.None };

    public void OnPointerClick(PointerEvent e) => TryClose();

    /// <returns>Whether the screen has taken the tap.</returns>
    public bool TryClose()
    {
        if (!IsInteractable)
            return false;
        _screen.OutsideClick();
        return true;
    }
}
