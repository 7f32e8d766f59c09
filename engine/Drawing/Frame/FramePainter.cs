using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Draws the frames of an app with a window: first what the cameras see, then the canvases on the screen.</summary>
sealed class FramePainter : IDisposable
{
    readonly Graphics _graphics;
    readonly DrawQueue _queue;
    readonly DrawList _list;
    readonly ViewBuffer _viewValues;
    readonly ShadowMap _shadows;
    readonly MaskPainter _masks;
    readonly ModelPainter _models;
    readonly CanvasPainter _canvases;
    readonly OutlinePainter _outlines;
    readonly List<Camera> _cameras = [];

    /// <summary>Whether the current picture is a photo, an icon or another one that lasts longer than a frame.</summary>
    /// <remarks>
    /// Such a picture gets antialiasing if <see cref="Graphics.Smooth"/> or <see cref="Graphics.SmoothModels"/> is on. Callbacks of cameras can draw
    /// another picture in the meantime, so whoever sets this restores the old value.
    /// </remarks>
    bool _isPhoto;

    public FramePainter(Graphics graphics, GL gl)
    {
        _graphics = graphics;
        Device = new(gl);
        var globals = graphics.Globals;
        _queue = new(globals);
        _list = new(Device, globals);
        _viewValues = new(Device);
        _shadows = new(Device, globals, _viewValues);
        _masks = new(Device, globals, Pool);
        _models = new(Device, globals, Pool, _list);
        _canvases = new(Device, _list, _masks, _models);
        Pictures = new(Device, graphics, _viewValues, Pool);
        _outlines = new(this, graphics);
        Window = new(this);
    }

    public GpuDevice Device { get; }
    public TargetPool Pool { get; } = new();
    public PicturePainter Pictures { get; }
    public WindowPicture Window { get; }

    bool IsSmooth => _graphics.Smooth || _isPhoto && _graphics.SmoothModels;

    /// <summary>Draws a frame into a target of the window's size: all cameras and, if requested, the canvases on the screen.</summary>
    /// <param name="frame">The render target.</param>
    /// <param name="withUI">Whether to draw the canvases on the screen.</param>
    /// <param name="isPhoto">Whether the picture is kept, and not only shown for one frame.</param>
    public void DrawFrame(RenderTarget frame, bool withUI = true, bool isPhoto = false)
    {
        bool wasPhoto = _isPhoto;
        _isPhoto = isPhoto;
        int width = _graphics.MaxWorldWidth;
        if (frame.Width <= width)
            DrawWorld(frame);
        else
        {
            using var smaller = Pool.Borrow(width, Math.Max(1, frame.Height * width / frame.Width), frame.Format);
            DrawWorld(smaller);
            Pictures.Copy(smaller, frame);
        }
        if (withUI)
            DrawScreenCanvases(frame);
        _isPhoto = wasPhoto;
    }

    /// <summary>Draws a lasting picture of what a camera sees.</summary>
    public void DrawPhoto(Camera camera, RenderTarget target)
    {
        bool wasPhoto = _isPhoto;
        _isPhoto = true;
        Draw(camera, target, camera.Layers);
        _isPhoto = wasPhoto;
    }

    /// <summary>Gives all shaders the values of a view, such as its camera position.</summary>
    public void SetView(in View view) => _viewValues.Set(view, _graphics.Sun, _shadows.FromWorld, App.Clock.Now);

    /// <summary>Makes the following draws go into a target, with antialiasing if it is on.</summary>
    /// <param name="target">The render target.</param>
    /// <param name="keepsPicture">Whether the target's current picture is still needed. If not, the caller must clear the target.</param>
    public void Use(RenderTarget target, bool keepsPicture)
    {
        if (IsSmooth)
            target.UseSmooth(Device, keepsPicture ? Pictures : null);
        else
            target.UsePlain(Device);
    }

    public void Dispose()
    {
        Window.Dispose();
        Pictures.Dispose();
        _shadows.Dispose();
        _masks.Dispose();
        _models.Dispose();
        _outlines.Dispose();
        _list.Dispose();
        _viewValues.Dispose();
        Pool.Dispose();
        Device.DeleteFreed();
        Device.Close();
    }

    /// <summary>Draws what all cameras see.</summary>
    void DrawWorld(RenderTarget frame)
    {
        frame.UsePlain(Device);
        Device.Clear(Color.Black, depth: true);
        _graphics.Cameras.CopyOrdered(_cameras);
        // Cameras with the same view share one shadow map. So it must contain the shadows for all cameras that draw into the frame.
        var casters = LayerMask.None;
        foreach (var camera in _cameras)
            if (camera.Target == null)
                casters |= camera.Layers;
        foreach (var camera in _cameras)
            // A callback of an earlier camera may have disabled this one.
            if (camera.IsRunning)
                Draw(camera, camera.Target ?? frame, camera.Target == null ? casters : camera.Layers);
    }

    /// <summary>Draws what a camera sees into a render target, with shadows, outlines and the camera's effect.</summary>
    /// <param name="camera">The camera.</param>
    /// <param name="target">The render target.</param>
    /// <param name="casters">The layers of the objects that cast shadows.</param>
    void Draw(Camera camera, RenderTarget target, LayerMask casters)
    {
        if (!target.IsUsable())
            return;
        if (camera.BeforeCull is { } before)
            Guard.Run(before);
        var view = camera.ViewOf(new(target.Width, target.Height));
        var heights = Collect(camera, view);
        bool hasShadows = _graphics.Shadows && camera.OnlyShader == null;
        if (hasShadows)
            _shadows.Update(view, casters, heights, _graphics.Sun, _graphics.World.All, App.Clock.Frame);

        Use(target, keepsPicture: camera.Background == null);
        Device.Clear(camera.Background, depth: true);
        DrawQueued(view, target, hasShadows ? ShaderVariant.Shadows : 0, camera.OnlyShader);
        if (_graphics.Outlines.Count > 0)
            _outlines.Draw(view, target);

        if (camera.AfterRender is { } after)
            Guard.Run(after);
        if (camera.Effect is { } effect)
            Pictures.Apply(effect, target);
    }

    /// <summary>Draws the canvases on the screen over everything else. In their view, one unit is one pixel.</summary>
    void DrawScreenCanvases(RenderTarget target)
    {
        const float depth = 10_000;
        var projection = Matrix4x4.CreateOrthographicOffCenterLeftHanded(0, target.Width, 0, target.Height, -depth, depth);
        var view = new View(Matrix4x4.Identity, projection, target.Size);
        _queue.Begin(view);
        foreach (var canvas in _graphics.Canvases.Contents)
            if (canvas.Space == CanvasSpace.Screen)
                _queue.Add(canvas);
        if (_queue.Count == 0)
            return;
        Use(target, keepsPicture: true);
        DrawQueued(view, target, smoothsModels: _graphics.SmoothModels && !IsSmooth);
    }

    /// <summary>Fills the queue with everything that the camera sees. Returns the lowest and the highest y of these objects in the world.</summary>
    (float Low, float High) Collect(Camera camera, in View view)
    {
        _queue.Begin(view);
        float low = float.PositiveInfinity, high = float.NegativeInfinity;
        int frame = App.Clock.Frame;
        foreach (var renderer in _graphics.World.All)
        {
            if (!view.Sees(renderer))
                continue;
            renderer.Collect(_queue);
            renderer.MarkSeen(frame);
            var bounds = renderer.WorldBounds;
            low = MathF.Min(low, bounds.Min.Y);
            high = MathF.Max(high, bounds.Max.Y);
        }
        foreach (var canvas in _graphics.Canvases.Contents)
            if (IsSeen(canvas, camera, view))
                _queue.Add(canvas);
        return (low, high);
    }

    bool IsSeen(CanvasContent canvas, Camera camera, in View view) =>
        canvas.Space != CanvasSpace.Screen && view.Layers.Contains(canvas.Layer)
        && (view.OnlyScene == null || canvas.Scene == view.OnlyScene)
        && (canvas.Space == CanvasSpace.World || (canvas.Camera ?? _graphics.MainCamera) == camera);

    /// <summary>Draws everything in the queue.</summary>
    /// <param name="view">The view for which the queue was filled.</param>
    /// <param name="target">The render target, which must be in use.</param>
    /// <param name="variant">What the shaders must do in addition, such as showing shadows.</param>
    /// <param name="onlyShader">A shader that replaces those of all materials, or null.</param>
    /// <param name="smoothsModels">Whether to draw the models on canvases with antialiasing, although the rest has none.</param>
    void DrawQueued(in View view, RenderTarget target, ShaderVariant variant = 0, Shader? onlyShader = null, bool smoothsModels = false)
    {
        SetView(view);
        _list.OnlyShader = onlyShader;
        _list.Variant = variant | _graphics.DetailVariant;
        _list.Clear();
        foreach (int index in _queue.Sort())
        {
            if (_queue[index].Canvas is { } canvas)
                _canvases.Add(canvas, view, smoothsModels);
            else
                _list.Add(_queue[index], _queue.FlatVertices(_queue[index]));
        }
        // Adding the canvases may have drawn masks and models into other targets, so the view's target must be selected again.
        Use(target, keepsPicture: true);
        // Without ShaderVariant.Shadows, shaders ignore the shadow map, which may then be that of another view.
        _shadows.Use();
        _list.Draw();
        // The next view can use the borrowed targets of masks and models again.
        _masks.Release();
        _models.Release();
    }
}
