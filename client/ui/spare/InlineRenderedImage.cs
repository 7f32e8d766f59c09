namespace Corvane.Gui;

/// <summary>Shows in a part of a screen what a camera sees, as large as if it saw all of the window.</summary>
public sealed class InlineRenderedImage : UIComponent
{
    readonly Picture _image = new();

    public InlineRenderedImage() => With = [_image];

    /// <summary>Draws only here from now on.</summary>
    public required Camera camera { get; init; }

    /// <summary>Half the height of the view if it filled the window, in units of the world.</summary>
    public required float uiCameraOrthographicSize { get; init; }

    /// <summary>After a change of the window.</summary>
    public void Recalculate() =>
        camera.Size = uiCameraOrthographicSize * Rect.Height * (Canvas?.ScaleFactor ?? 1) / App.Window.Size.Y;

    protected override void OnStart()
    {
        Rect.LayoutNow();
        var pixels = Vector2.Max(Rect.Local.Size * (Canvas?.ScaleFactor ?? 1), Vector2.One);
        var target = Own(new RenderTarget((int)pixels.X, (int)pixels.Y));
        _image.Texture = target;
        camera.Target = target;
        // Without its target it would draw over the window.
        Own(() => camera.Enabled = false);
        Recalculate();
    }
}
