namespace Corvane.Kit;

/// <summary>Creates canvases for the game's screens. These are designed for 1920 x 1080 units and are never narrower than 1440 units.</summary>
public static class KitCanvas
{
    public static readonly Vector2 Narrowest = new(1440, 1080);

    /// <summary>The width of the window, in units of such a canvas.</summary>
    public static float Width => App.Window.Size.X / MathF.Min(App.Window.Size.X / Narrowest.X, App.Window.Size.Y / Narrowest.Y);

    public static Canvas Create() => new() { ReferenceSize = Narrowest, ScaleMatch = ScaleMatch.Smaller };
}
