namespace Corvane.Gui;

/// <summary>What the player saw last, over what has taken its place. It fades, so nothing appears or disappears at once, and what two screens in a row share stays as it is.</summary>
public sealed class FadingView : UIComponent
{
    readonly Picture _picture = new() { TakesPointers = false };

    public FadingView()
    {
        Rect.Anchor = Anchor.Fill;
        Rect.Margins = 0;
        With = [new Canvas { SortingOrder = CanvasOrder.LastView }, _picture];
        Object.Active = false;
        Own(Release);
    }

    /// <summary>Call it in the frame in which the view changes.</summary>
    public void Fade(float seconds)
    {
        var view = App.Graphics.Capture();
        Release();
        _picture.Texture = view;
        _picture.Color = Color.White;
        Object.Active = true;
        _picture.ColorTo(Color.White.Fade(0), seconds).InRealTime().OnEnd(ended =>
        {
            if (!ended)
                return;
            Object.Active = false;
            Release();
        });
    }

    /// <summary>The picture is as large as the window.</summary>
    void Release()
    {
        var view = _picture.Texture;
        _picture.Texture = null;
        view?.Dispose();
    }
}
