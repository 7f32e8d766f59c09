namespace Corvane.Kit;

/// <summary>The canvas of the game's screens. Sizes are written for 1920 by 1080; the UI is never narrower than 1440 units.</summary>
public sealed class KitCanvas : UIComponent
{
    static readonly Vector2 Narrowest = new(1440, 1080);

    readonly Canvas _canvas = new() { ReferenceSize = Narrowest };

    public KitCanvas() => With = [_canvas];

    public int SortingOrder { set => _canvas.SortingOrder = value; }

    protected override void OnEnable()
    {
        App.Window.Resized += Fit;
        OwnWhileEnabled(() => App.Window.Resized -= Fit);
        Fit();
    }

    /// <summary>By the side that has less room.</summary>
    void Fit()
    {
        var ratio = App.Window.Size / Narrowest;
        _canvas.HeightWeight = ratio.Y < ratio.X ? 1 : 0;
    }
}
