using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>The pier before the blurred town. It stays while one screen of the yard makes way for the next: else the bright town would flash up between them.</summary>
sealed class YardBackdrop : UIComponent, IDisposable
{
    /// <summary>Seconds in which other screens bring their own.</summary>
    const float FadeTime = .5f;

    static readonly PerRun<Place> Run = new(() => new());

    readonly CanvasGroup _group = new() { TakesPointers = false };

    YardBackdrop(RenderTarget town)
    {
        var canvas = KitCanvas.Create();
        // Over the counters, and below all that opens.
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

    /// <summary>What waits for the next screen, to go to its place there.</summary>
    public static YardWalk? Walk => Run.Value.Walk.Alive();

    /// <summary>Lies over the town.</summary>
    public static Color Veil => Palette.Dim.Fade(.35f);

    /// <summary>Until it is disposed, or hidden before that.</summary>
    /// <param name="walk">What the next screen has, too.</param>
    public static YardBackdrop Show(YardWalk? walk = null)
    {
        Hide();
        Run.Value.Walk = walk;
        ScreenController.LastView.Hold(without: walk?.Parts ?? []);
        var backdrop = Run.Value.Backdrop = new YardBackdrop(WorldBackdrop.Photograph());
        ScreenController.Instance.Object.Scene!.Add(backdrop);
        return backdrop;
    }

    /// <summary>What lies over it now has its own.</summary>
    public static void Hide() => Run.Value.Backdrop?.Dispose();

    public static ShapeImage CreatePier() => new() { Shape = new PierShape(96), TakesPointers = false, Rect = { Anchor = Anchor.FillBottom, Size = new(0, 150) } };

    /// <param name="top">Below the middle of the window.</param>
    public static float GetPierHeight(float top) => KitCanvas.Width * App.Window.Size.Y / App.Window.Size.X / 2 - top;

    public void Dispose()
    {
        if (Run.Value.Backdrop != this)
            return;
        Run.Value.Backdrop = null;
        Walk.DestroyObject();
        // Nothing may have come.
        if (ScreenController.LastView.IsHeld)
            ScreenController.LastView.Fade(FadeTime);
        if (!IsDestroyed)
            _group.FadeTo(0, FadeTime).InRealTime().OnEnd(_ => this.DestroyObject());
    }

    sealed class Place
    {
        public YardBackdrop? Backdrop;
        public YardWalk? Walk;
    }
}
