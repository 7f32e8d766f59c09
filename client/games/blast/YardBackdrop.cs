namespace Corvane.Gui.Games;

/// <summary>Covers the town while one screen of the sorting yard closes and the next one opens. Otherwise the bright town would flash up in between.</summary>
/// <remarks>In front of it are the next screen, then a fading picture of the closed one, then the parts that both share (<see cref="Transition"/>).</remarks>
sealed class YardBackdrop : UIComponent, IDisposable
{
    /// <summary>How long the backdrop takes to fade out, in seconds, while the next screen already shows its own.</summary>
    const float FadeTime = .5f;

    readonly CanvasGroup _group = new() { TakesPointers = false };
    readonly YardTransition? _transition;

    YardBackdrop(RenderTarget town, YardTransition? transition)
    {
        _transition = transition;
        // Above the counters of the main screen, but below all other screens, which begin at layer 1.
        With = [KitCanvas.Create(ScreenController.GetSortingOrder(layer: 1) - 1), _group];
        Children =
        [
            new Picture { Texture = town, TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } },
            new Image { Color = Veil, TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } },
            CreatePier(),
        ];
        Own(town.Dispose);
    }

    public static bool IsShown => Current != null;

    /// <summary>Moves parts of the closing screen, such as the truck, to their positions in the next one. Null if the two screens share no parts.</summary>
    public static YardTransition? Transition => Current?._transition.Alive();

    /// <summary>The colour that darkens the blurred town.</summary>
    public static Color Veil => Palette.Dim.Fade(.35f);

    static YardBackdrop? Current { get => field.Alive(); set; }

    /// <summary>Shows a backdrop. Call this before the first screen closes, and dispose the result when the last one has opened.</summary>
    public static YardBackdrop Show(YardTransition? transition = null)
    {
        Current?.Dispose();
        // Shows a picture of the current view until the next screen opens. The parts that both screens share aren't in it, because they move.
        ScreenController.LastView.Hold(without: transition?.Parts ?? []);
        Current = ScreenController.Instance.Object.Scene!.Add(new YardBackdrop(WorldBackdrop.Photograph(), transition));
        // After a restart, the reference would keep the old screens in memory.
        GameRun.Current.Own(() => Current = null);
        return Current;
    }

    /// <summary>Creates the pier at the bottom, on which the contents of all screens of the yard stand.</summary>
    public static ShapeImage CreatePier() =>
        new() { Shape = new PierShape(96), TakesPointers = false, Rect = { Anchor = Anchor.FillBottom, Size = new(0, 150) } };

    /// <summary>Fades out the backdrop. Does nothing if it is no longer shown.</summary>
    public void Dispose()
    {
        if (Current != this)
            return;
        Current = null;
        _transition.DestroyObject();
        // If no other screen has opened, the picture of the closed one is still visible and must fade out.
        if (ScreenController.LastView.IsHeld)
            ScreenController.LastView.Fade(FadeTime);
        _group.FadeTo(0, FadeTime).InRealTime().OnEnd(_ => this.DestroyObject());
    }
}
