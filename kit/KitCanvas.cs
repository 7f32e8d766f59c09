namespace Corvane.Kit;

/// <summary>The canvas of the game's screens. Sizes are written for 1920 by 1080; the UI is never narrower than 1440 units.</summary>
public static class KitCanvas
{
    public static readonly Vector2 Narrowest = new(1440, 1080);

    /// <summary>Of the window, in units of such a canvas.</summary>
    public static float Width => App.Window.Size.X / MathF.Min(App.Window.Size.X / Narrowest.X, App.Window.Size.Y / Narrowest.Y);

    public static Canvas Create() => new() { ReferenceSize = Narrowest, ScaleMatch = ScaleMatch.Smaller };
}
