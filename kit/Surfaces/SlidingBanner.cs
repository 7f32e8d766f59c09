namespace Corvane.Kit;

/// <summary>The base class of banners that slide into the window from above, and out again. Hidden banners are inactive.</summary>
public abstract class SlidingBanner : UIComponent
{
    const float SlideTime = .3f;

    /// <summary>The positions of the visible and of the hidden banner, relative to the anchor.</summary>
    readonly Vector2 _visible, _hidden;

    /// <param name="anchor">The upper edge of the window, or one of the upper corners.</param>
    /// <param name="x">The horizontal position of the banner, relative to the anchor, in UI units.</param>
    /// <param name="top">The distance of the visible banner from the upper edge of the window, in UI units.</param>
    protected SlidingBanner(Anchor anchor, float width, float height, float x, float top)
    {
        _visible = new(x, -top);
        // A little further up than necessary, because the banner has a shadow.
        _hidden = new(x, height + 20);
        Rect.Anchor = anchor;
        Rect.Size = new(width, height);
        Rect.Position = _hidden;
        Object.Active = false;
    }

    /// <summary>Whether the banner is visible. False as soon as it starts to slide out.</summary>
    public bool Opened { get; private set; }

    public virtual void Hide()
    {
        if (!Opened)
            return;
        Opened = false;
        // If the banner is shown again before it has left the window, it stays active.
        Rect.SlideTo(_hidden, SlideTime, Ease.InQuad).InRealTime().OnEnd(_ => this.Alive()?.Object.Active = Opened);
    }

    protected void SlideIn()
    {
        Opened = Object.Active = true;
        Rect.SlideTo(_visible, SlideTime, Ease.OutBack).InRealTime();
    }
}
