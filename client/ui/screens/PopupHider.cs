using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>Lies right behind the top popup. A tap on it closes the popup; nothing behind it gets one.</summary>
public sealed class PopupHider : UIComponent, IPointerClick
{
    const float FadeTime = .15f;

    static readonly Color transparent = Palette.Dim.Fade(0), normal = Palette.Dim.Fade(.59f);

    readonly Canvas _canvas = new();
    readonly Image _graphics = new() { Color = transparent, TakesPointers = false };

    public PopupHider()
    {
        Rect.Anchor = Anchor.Fill;
        Rect.Margins = 0;
        With = [_canvas, _graphics];
        Object.Active = false;
    }

    /// <summary>Nobody can close the popup while it opens, closes or works.</summary>
    public bool IsInteractable => _graphics.TakesPointers && ScreenController.Instance.Peek() is { active: true, Locked: false };

    /// <summary>Comes up behind a popup.</summary>
    /// <param name="layer">The popup's.</param>
    /// <param name="showFade">It darkens what lies behind.</param>
    public void Setup(int layer, bool showFade)
    {
        _canvas.SortingOrder = ScreenController.GetSortingOrder(layer) - 1;
        _graphics.TakesPointers = true;
        Object.Active = true;
        _graphics.ColorTo(showFade ? normal : transparent, FadeTime).InRealTime();
    }

    /// <summary>What lies behind it can be reached at once, before the veil has gone.</summary>
    public void Hide()
    {
        if (!_graphics.TakesPointers)
            return;
        _graphics.TakesPointers = false;
        _graphics.ColorTo(transparent, FadeTime).InRealTime().OnEnd(_ =>
        {
            // Unless another popup has called it back.
            if (!_graphics.TakesPointers)
                Object.Active = false;
        });
    }

    public void OnPointerClick(PointerEvent e) => TryClose();

    /// <returns>Whether the popup has taken the tap.</returns>
    public bool TryClose()
    {
        if (!IsInteractable)
            return false;
        ScreenController.Instance.Peek()!.OutsideClick();
        return true;
    }
}
