namespace Engine;

/// <summary>Draws what cameras see, with shadows, outlines and the effects of the cameras.</summary>
sealed class CameraPainter(ViewPainter views, Graphics graphics) : IDisposable
{
    readonly OutlinePainter _outlines = new(views, graphics);
    readonly List<Camera> _cameras = [];

    /// <summary>Draws what all cameras see: into the frame, or into the camera's own target if it has one.</summary>
    /// <param name="frame">The render target for the frame.</param>
    /// <param name="isSmooth">Whether the pictures get antialiasing.</param>
    public void DrawAll(RenderTarget frame, bool isSmooth)
    {
        frame.UsePlain(views.Device);
        views.Device.Clear(Color.Black, depth: true);
        graphics.Cameras.CopyOrdered(_cameras);
        // Cameras with the same view share one shadow map. So it must contain the shadows for all cameras that draw into the frame.
        var casters = LayerMask.None;
        foreach (var camera in _cameras)
            if (camera.Target == null)
                casters |= camera.Layers;
        foreach (var camera in _cameras)
            // A callback of an earlier camera may have disabled this one.
            if (camera.IsRunning)
                Draw(camera, camera.Target ?? frame, camera.Target == null ? casters : camera.Layers, isSmooth);
    }

    /// <summary>Draws what a camera sees into a render target.</summary>
    /// <param name="camera">The camera.</param>
    /// <param name="target">The render target.</param>
    /// <param name="casters">The layers of the objects that cast shadows.</param>
    /// <param name="isSmooth">Whether the picture gets antialiasing.</param>
    public void Draw(Camera camera, RenderTarget target, LayerMask casters, bool isSmooth)
    {
        if (!target.IsUsable())
            return;
        // The callback can move the camera or draw another picture, so it runs before anything is prepared for this one.
        if (camera.BeforeCull is { } before)
            Guard.Run(before);
        var view = camera.ViewOf(new(target.Width, target.Height));
        var heights = Collect(camera, view);
        bool hasShadows = graphics.Shadows && camera.OnlyShader == null;
        if (hasShadows)
            views.Shadows.Update(view, casters, heights, graphics.Sun, graphics.World.All, App.Clock.Frame);

        views.Use(target, keepsPicture: camera.Background == null, isSmooth);
        views.Device.Clear(camera.Background, depth: true);
        views.Draw(target, isSmooth, hasShadows ? ShaderVariant.Shadows : 0, camera.OnlyShader);
        if (graphics.Outlines.Count > 0)
            _outlines.Draw(view, target, isSmooth);

        if (camera.AfterRender is { } after)
            Guard.Run(after);
        if (camera.Effect is { } effect)
            views.Pictures.Apply(effect, target);
    }

    public void Dispose() => _outlines.Dispose();

    /// <summary>Fills the queue with everything that the camera sees. Returns the lowest and the highest y of these objects in the world.</summary>
    (float Low, float High) Collect(Camera camera, in View view)
    {
        views.Queue.Begin(view);
        float low = float.PositiveInfinity, high = float.NegativeInfinity;
        int frame = App.Clock.Frame;
        foreach (var renderer in graphics.World.All)
        {
            if (!view.Sees(renderer))
                continue;
            renderer.Collect(views.Queue);
            renderer.MarkDrawn(frame);
            var bounds = renderer.WorldBounds;
            low = MathF.Min(low, bounds.Min.Y);
            high = MathF.Max(high, bounds.Max.Y);
        }
        foreach (var canvas in graphics.Canvases.Contents)
            if (IsSeen(canvas, camera, view))
                views.Queue.AddCanvas(canvas);
        return (low, high);
    }

    /// <summary>Returns whether a camera draws a canvas. Canvases on the screen are drawn without a camera.</summary>
    bool IsSeen(CanvasContent canvas, Camera camera, in View view) =>
        canvas.Space != CanvasSpace.Screen && view.Layers.Contains(canvas.Layer)
        && (view.OnlyScene == null || canvas.Scene == view.OnlyScene)
        && (canvas.Space == CanvasSpace.World || (canvas.Camera ?? graphics.MainCamera) == camera);
}
