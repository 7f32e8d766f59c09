namespace Corvane.Gui.Games;

/// <summary>Covers the town while one screen of the sorting yard closes and the next one opens. Otherwise the bright town would flash up in between.</summary>
/// <remarks>Until the next screen opens and starts the <see cref="Transition"/>, a picture of the previous view covers the backdrop.</remarks>
sealed class YardBackdrop : UIComponent, IDisposable
{
    /// <summary>How long the backdrop takes to fade out, in seconds, while the next screen already shows its own.</summary>
    const float FadeTime = .5f;

    /// <summary>Contains the backdrop while it is shown. Otherwise empty.</summary>
    static readonly PerRun<List<YardBackdrop>> Shown = new(() => []);

    readonly CanvasGroup _group = new() { TakesPointers = false };
    readonly YardTransition? _transition;

    YardBackdrop(RenderTarget town, YardTransition? transition)
    {
        _transition = transition;
        var canvas = KitCanvas.Create();
        // Above the counters of the main screen, but below all other screens.
        canvas.SortingOrder = ScreenController.GetSortingOrder(1) - 1;
        With = [canvas, _group];
        Children =
        [
            new Picture { Texture = town, TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } },
            new Image { Color = Veil, TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } },
            CreatePier(),
        ];
        Own(town.Dispose);
    }

    public static bool IsShown => Shown.Value.Count > 0;

    /// <summary>Moves parts of the closing screen, such as the truck, to their positions in the next one. Null if the two screens share no parts.</summary>
    public static YardTransition? Transition => Shown.Value.FirstOrDefault()?._transition.Alive();

    /// <summary>The colour that darkens the blurred town.</summary>
    public static Color Veil => Palette.Dim.Fade(.35f);

    /// <summary>Shows the backdrop until it is disposed or until <see cref="Hide"/> is called.</summary>
    public static YardBackdrop Show(YardTransition? transition = null)
    {
        Hide();
        ScreenController.LastView.Hold(without: transition?.Parts ?? []);
        var backdrop = new YardBackdrop(WorldBackdrop.Photograph(), transition);
        Shown.Value.Add(backdrop);
        ScreenController.Instance.Object.Scene!.Add(backdrop);
        return backdrop;
    }

    /// <summary>Fades the backdrop out. Does nothing if it isn't shown.</summary>
    public static void Hide() => Shown.Value.FirstOrDefault()?.Dispose();

    /// <summary>Creates the pier at the bottom, on which the contents of all screens of the yard stand.</summary>
    public static ShapeImage CreatePier() =>
        new() { Shape = new PierShape(96), TakesPointers = false, Rect = { Anchor = Anchor.FillBottom, Size = new(0, 150) } };

    public void Dispose()
    {
        if (!Shown.Value.Remove(this))
            return;
        _transition.DestroyObject();
        // If the next screen of the sorting yard hasn't opened, the picture of the closed screen is still visible and must fade out.
        if (ScreenController.LastView.IsHeld)
            ScreenController.LastView.Fade(FadeTime);
        if (!IsDestroyed)
            _group.FadeTo(0, FadeTime).InRealTime().OnEnd(_ => this.DestroyObject());
    }
}
