namespace Corvane.Gui.Games;

/// <summary>Covers the town while one screen of the sorting yard closes and the next one opens. Otherwise the bright town would flash up in between.</summary>
sealed class YardBackdrop : UIComponent, IDisposable
{
    /// <summary>How long the backdrop takes to fade out, in seconds, while the next screen already shows its own.</summary>
    const float FadeTime = .5f;

    static readonly PerRun<State> Run = new(() => new());

    readonly CanvasGroup _group = new() { TakesPointers = false };

    YardBackdrop(RenderTarget town)
    {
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

    public static bool IsShown => Run.Value.Backdrop != null;

    /// <summary>Moves parts of the closing screen, such as the truck, to their positions in the next one. Null if the two screens share no parts.</summary>
    /// <remarks>The next screen starts the movement by calling <see cref="YardTransition.GoTo"/>.</remarks>
    public static YardTransition? Transition => Run.Value.Transition.Alive();

    /// <summary>The colour that darkens the blurred town.</summary>
    public static Color Veil => Palette.Dim.Fade(.35f);

    /// <summary>Shows the backdrop until it is disposed or until <see cref="Hide"/> is called.</summary>
    public static YardBackdrop Show(YardTransition? transition = null)
    {
        Hide();
        Run.Value.Transition = transition;
        ScreenController.LastView.Hold(without: transition?.Parts ?? []);
        var backdrop = Run.Value.Backdrop = new YardBackdrop(WorldBackdrop.Photograph());
        ScreenController.Instance.Object.Scene!.Add(backdrop);
        return backdrop;
    }

    /// <summary>Fades the backdrop out. Does nothing if it isn't shown.</summary>
    public static void Hide() => Run.Value.Backdrop?.Dispose();

    public static ShapeImage CreatePier() =>
        new() { Shape = new PierShape(96), TakesPointers = false, Rect = { Anchor = Anchor.FillBottom, Size = new(0, 150) } };

    /// <summary>Returns the height that the pier needs to reach down to the bottom of the window, in UI units.</summary>
    /// <param name="top">The distance from the middle of the window down to the top of the pier, in UI units.</param>
    public static float GetPierHeight(float top) => KitCanvas.Width * App.Window.Size.Y / App.Window.Size.X / 2 - top;

    public void Dispose()
    {
        if (Run.Value.Backdrop != this)
            return;
        Run.Value.Backdrop = null;
        Transition.DestroyObject();
        // If the next screen of the sorting yard hasn't opened, the picture of the closed screen is still visible and must fade out.
        if (ScreenController.LastView.IsHeld)
            ScreenController.LastView.Fade(FadeTime);
        if (!IsDestroyed)
            _group.FadeTo(0, FadeTime).InRealTime().OnEnd(_ => this.DestroyObject());
    }

    sealed class State
    {
        public YardBackdrop? Backdrop;
        public YardTransition? Transition;
    }
}
