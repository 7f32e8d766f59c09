namespace Corvane.Gui;

/// <summary>A canvas for small components in front of all screens, such as the warning about a poor connection.</summary>
public sealed class TooltipOverlayCanvas : UIComponent
{
    const float FadeTime = .5f;

    readonly CanvasGroup _lowWifi = new() { Alpha = 0, TakesPointers = false };

    TooltipOverlayCanvas()
    {
        With = [KitCanvas.Create(CanvasOrder.Overlay)];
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

    public static TooltipOverlayCanvas Instance => field.Alive() ?? (field = App.Scenes.Persistent.Add(new TooltipOverlayCanvas()));

    /// <summary>Whether the warning about a poor connection is visible or fading in.</summary>
    public bool IsVisible { get; private set; }

    /// <summary>Returns a component on this canvas. It is created when it is first requested, and destroyed when the game restarts.</summary>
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
