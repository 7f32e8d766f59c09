namespace Corvane.Gui;

/// <summary>Shows the view of a camera in a part of a screen, at the same scale as if the view filled the window.</summary>
public sealed class InlineRenderedImage : UIComponent
{
    readonly Picture _image = new();

    public InlineRenderedImage() => With = [_image];

    /// <summary>The camera whose view is shown. It draws into this component instead of the window.</summary>
    public required Camera camera { get; init; }

    /// <summary>The <see cref="Camera.Size"/> for a picture as high as the window. For lower pictures, it is reduced in proportion.</summary>
    public required float uiCameraOrthographicSize { get; init; }

    /// <summary>Adapts the camera to the size of the window. Must be called whenever this size changes.</summary>
    public void Recalculate() => camera.Size = uiCameraOrthographicSize * Rect.Height * (Canvas?.ScaleFactor ?? 1) / App.Window.Size.Y;

    protected override void OnStart()
    {
        Rect.LayoutNow();
        var pixels = Vector2.Max(Rect.Local.Size * (Canvas?.ScaleFactor ?? 1), Vector2.One);
        var target = Own(new RenderTarget((int)pixels.X, (int)pixels.Y));
        _image.Texture = target;
        camera.Target = target;
        // The texture is destroyed with this component. Drawing into it would log a warning.
        Own(() => camera.Enabled = false);
        Recalculate();
    }
}
