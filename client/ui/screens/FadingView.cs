namespace Corvane.Gui;

/// <summary>What the player saw last, over what has taken its place. It fades, so nothing appears or disappears at once, and what two screens in a row share stays as it is.</summary>
public sealed class FadingView : UIComponent
{
    readonly Picture _picture = new() { TakesPointers = false };
    Tween? _fading;

    /// <param name="order">Of its canvas.</param>
    public FadingView(int order = CanvasOrder.LastView)
    {
        Rect.Anchor = Anchor.Fill;
        Rect.Margins = 0;
        With = [new Canvas { SortingOrder = order }, _picture];
        Object.Active = false;
        Own(Release);
    }

    /// <summary>It stays until the next screen comes.</summary>
    public bool IsHeld { get; private set; }

    /// <summary>Call it before a screen closes for another one: what lies between the two isn't seen.</summary>
    /// <param name="without">Parts of the screen that aren't in the picture, because they go on by themselves.</param>
    public void Hold(params ReadOnlySpan<UIComponent> without)
    {
        if (without.IsEmpty)
            Show(App.Graphics.Capture());
        else
        {
            foreach (var part in without)
                part.Object.Active = false;
            Show(App.Graphics.CaptureNewFrame());
            foreach (var part in without)
                part.Object.Active = true;
        }
        IsHeld = true;
    }

    /// <summary>Call it in the frame in which the view changes.</summary>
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
        (_picture.Texture, _picture.Color, IsHeld) = (view, Color.White, false);
        Object.Active = true;
    }

    /// <summary>The picture is as large as the window.</summary>
    void Release()
    {
        var view = _picture.Texture;
        _picture.Texture = null;
        view?.Dispose();
    }
}
