namespace Corvane.Gui;

/// <summary>A picture of the previous view that fades out over the new one. Parts that are in both views seem to stay in place.</summary>
public sealed class FadingView : UIComponent
{
    readonly Picture _picture = new() { TakesPointers = false };
    Tween? _fading;

    /// <param name="order">The sorting order of the canvas, from <see cref="CanvasOrder"/>.</param>
    public FadingView(int order = CanvasOrder.LastView)
    {
        this.In(Anchor.Fill);
        With = [new Canvas { SortingOrder = order }, _picture];
        Object.Active = false;
        Own(Release);
    }

    /// <summary>Whether the picture stays visible until <see cref="Fade"/> is called.</summary>
    public bool IsHeld { get; private set; }

    /// <summary>Shows a picture of the current view until <see cref="Fade"/> is called, to hide how one screen replaces another.</summary>
    /// <param name="without">Visible components that are left out of the picture because they continue to move.</param>
    public void Hold(params ReadOnlySpan<UIComponent> without)
    {
        foreach (var part in without)
            part.Object.Active = false;
        // Capture copies the last frame, which still contains these parts.
        Show(without.IsEmpty ? App.Graphics.Capture() : App.Graphics.CaptureNewFrame());
        foreach (var part in without)
            part.Object.Active = true;
        IsHeld = true;
    }

    /// <summary>Fades out the picture of the previous view. Takes the picture first, unless <see cref="Hold"/> has already done so.</summary>
    /// <remarks>Call this in the frame in which the view changes.</remarks>
    public void Fade(float seconds)
    {
        if (!IsHeld)
            Show(App.Graphics.Capture());
        IsHeld = false;
        _fading = _picture.ColorTo(Color.White.Fade(0), seconds).InRealTime().OnEnd(ended =>
        {
            if (!ended)
                return;
            Object.Active = false;
            Release();
        });
    }

    void Show(RenderTarget view)
    {
        _fading?.Kill();
        Release();
        _picture.Texture = view;
        _picture.Color = Color.White;
        Object.Active = true;
    }

    /// <summary>Frees the memory of the picture, which is as large as the window.</summary>
    void Release() => _picture.DisposeTexture();
}
