namespace Corvane.Kit;

/// <summary>Creates canvases for the game's screens. The screens are designed for 1920 x 1080 units, and a canvas is never narrower than 1440 units.</summary>
public static class KitCanvas
{
    public static readonly Vector2 Narrowest = new(1440, 1080);

    /// <summary>The width of the window in UI units, for a canvas from <see cref="Create"/>.</summary>
    public static float Width => App.Window.Size.X / MathF.Min(App.Window.Size.X / Narrowest.X, App.Window.Size.Y / Narrowest.Y);

    /// <summary>The height of the window in UI units, for a canvas from <see cref="Create"/>.</summary>
    public static float Height => Width * App.Window.Size.Y / App.Window.Size.X;

    /// <param name="order">The <see cref="Canvas.SortingOrder"/>.</param>
    public static Canvas Create(int? order = null) => new() { ReferenceSize = Narrowest, ScaleMatch = ScaleMatch.Smaller, SortingOrder = order };
}
