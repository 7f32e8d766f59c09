using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>Small things that lie over every screen: the mark of a poor connection.</summary>
public sealed class TooltipOverlayCanvas : UIComponent
{
    const float FadeTime = .5f;

    static TooltipOverlayCanvas? s_instance;

    readonly CanvasGroup _lowWifi = new() { Alpha = 0, TakesPointers = false };

    TooltipOverlayCanvas()
    {
        var canvas = KitCanvas.Create();
        canvas.SortingOrder = CanvasOrder.Overlay;
        With = [canvas];
        Children =
        [
            new ShapeImage
            {
                Shape = new PlateShape(Tone.Honey.Face, 40),
                TakesPointers = false,
                With = [_lowWifi],
                Rect = { Anchor = Anchor.Top, Position = new(0, -110), Size = new(80) },
                Children = [new Glyph("wifiWarning", 52).On(Tone.Honey)],
            },
        ];
    }

    public static TooltipOverlayCanvas Instance => s_instance.Alive() ?? (s_instance = App.Scenes.Persistent.Add(new TooltipOverlayCanvas()));

    /// <summary>The mark is shown, or about to be.</summary>
    public bool IsVisible { get; private set; }

    /// <summary>What a feature shows there. It is made when it is first asked for, and ends with the run of the game.</summary>
    public T GetPart<T>() where T : UIComponent, new()
    {
        if (Object.GetBelow<T>(inactive: true) is { } made)
            return made;
        var part = Object.AddChild(new T());
        GameRun.Current.Own(part.DestroyObject);
        return part;
    }

    public void ShowLowWifi() => Fade(isVisible: true);

    public void HideLowWifi() => Fade(isVisible: false);

    void Fade(bool isVisible)
    {
        if (IsVisible == isVisible)
            return;
        IsVisible = isVisible;
        _lowWifi.FadeTo(isVisible ? 1 : 0, FadeTime).InRealTime();
    }
}
