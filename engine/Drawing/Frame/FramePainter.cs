using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Draws the frames of an app with a window: first what the cameras see, then the canvases on the screen.</summary>
sealed class FramePainter : IDisposable
{
    readonly Graphics _graphics;
    readonly ViewPainter _views;
    readonly CameraPainter _cameras;

    public FramePainter(Graphics graphics, GL gl)
    {
        _graphics = graphics;
        _views = new(graphics, gl);
        _cameras = new(_views, graphics);
        Window = new(this);
    }

    public GpuDevice Device => _views.Device;
    public TargetPool Pool => _views.Pool;
    public PicturePainter Pictures => _views.Pictures;
    public WindowPicture Window { get; }

    /// <summary>Draws a frame into a target of the window's size: all cameras and, if requested, the canvases on the screen.</summary>
    /// <param name="frame">The render target.</param>
    /// <param name="withUI">Whether to draw the canvases on the screen.</param>
    /// <param name="isPhoto">Whether the picture is kept, and not only shown for one frame.</param>
    public void DrawFrame(RenderTarget frame, bool withUI = true, bool isPhoto = false)
    {
        bool isSmooth = IsSmooth(isPhoto);
        DrawWorld(frame, isSmooth);
        if (withUI)
            DrawScreenCanvases(frame, isSmooth);
    }

    /// <summary>Draws a picture of what a camera sees that is kept, such as a photo or an icon.</summary>
    public void DrawPhoto(Camera camera, RenderTarget target) =>
        _cameras.Draw(camera, target, casters: camera.Layers, IsSmooth(isPhoto: true));

    public void Dispose()
    {
        Window.Dispose();
        _cameras.Dispose();
        _views.Dispose();
    }

    /// <summary>Returns whether a picture gets antialiasing. Photos also get it if only <see cref="Graphics.SmoothModels"/> is on.</summary>
    bool IsSmooth(bool isPhoto) => _graphics.Smooth || isPhoto && _graphics.SmoothModels;

    /// <summary>Draws what all cameras see. If the frame is wider than <see cref="Graphics.MaxWorldWidth"/>, enlarges a smaller picture.</summary>
    void DrawWorld(RenderTarget frame, bool isSmooth)
    {
        int width = _graphics.MaxWorldWidth;
        if (frame.Width <= width)
        {
            _cameras.DrawAll(frame, isSmooth);
            return;
        }
        using var smaller = Pool.Borrow(width, Math.Max(1, frame.Height * width / frame.Width), frame.Format);
        _cameras.DrawAll(smaller, isSmooth);
        Pictures.Copy(smaller, frame);
    }

    /// <summary>Draws the canvases on the screen over everything else. In their view, one unit is one pixel.</summary>
    void DrawScreenCanvases(RenderTarget frame, bool isSmooth)
    {
        // How far models on the canvases can reach to the front and to the back, in pixels.
        const float depth = 10_000;
        var projection = Matrix4x4.CreateOrthographicOffCenterLeftHanded(0, frame.Width, 0, frame.Height, -depth, depth);
        var queue = _views.Queue;
        queue.Begin(new(Matrix4x4.Identity, projection, frame.Size));
        foreach (var canvas in _graphics.Canvases.Contents)
            if (canvas.Space == CanvasSpace.Screen)
                queue.AddCanvas(canvas);
        if (queue.Count == 0)
            return;
        _views.Use(frame, keepsPicture: true, isSmooth);
        _views.Draw(frame, isSmooth, smoothsModels: _graphics.SmoothModels && !isSmooth);
    }
}
