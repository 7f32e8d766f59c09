using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Draws the frames of an app that has a window: all cameras in their order, then the screen's canvases.</summary>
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
        _models = new(Device, globals, Pool);
        _canvases = new(Device, _queue, _list, _masks, _models);
        Pictures = new(Device, graphics, _viewValues, Pool);
        _outlines = new(this, graphics);
    }

    public GpuDevice Device { get; }
    public TargetPool Pool { get; } = new();
    public PicturePainter Pictures { get; }

    /// <summary>What is drawn now is taken once and looked at for long.</summary>
    public bool IsPhoto { get; set; }

    bool IsSmooth => _graphics.Smooth || IsPhoto && _graphics.SmoothModels;

    /// <summary>Draws all cameras, and the screen's canvases if asked, on a target as large as the window.</summary>
    public void DrawFrame(RenderTarget frame, bool withUI = true)
    {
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
    }

    void DrawWorld(RenderTarget frame)
    {
        frame.UsePlain(Device);
        Device.Clear(Color.Black, depth: true);
        _graphics.Cameras.CopyOrdered(_cameras);
        var casters = LayerMask.None;
        foreach (var camera in _cameras)
            if (camera.Target == null)
                casters |= camera.Layers;
        foreach (var camera in _cameras)
            // A hook of an earlier one may have switched it off.
            if (camera.IsRunning)
                Draw(camera, camera.Target ?? frame, camera.Target == null ? casters : camera.Layers);
    }

    /// <param name="camera">Where from.</param>
    /// <param name="target">Where to.</param>
    /// <param name="casters">Layers of what throws shadows.</param>
    public void Draw(Camera camera, RenderTarget target, LayerMask casters)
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
        _list.OnlyShader = camera.OnlyShader;
        _list.Variant = hasShadows ? ShaderVariant.Shadows : 0;
        DrawQueued(view, target);
        if (_graphics.Outlines.Count > 0)
            _outlines.Draw(view, target);

        if (camera.AfterRender is { } after)
            Guard.Run(after);
        if (camera.Effect is { } effect)
            Pictures.Apply(effect, target);
    }

    public void Dispose()
    {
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

    /// <summary>Canvases over everything. Their world is the window's pixels.</summary>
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
        _list.OnlyShader = null;
        _list.Variant = 0;
        _canvases.SmoothsModels = _graphics.SmoothModels && !IsSmooth;
        DrawQueued(view, target);
        _canvases.SmoothsModels = false;
    }

    /// <summary>Gathers what the camera sees and tells how low and how high that reaches.</summary>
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

    void DrawQueued(in View view, RenderTarget target)
    {
        SetView(view);
        _list.Variant |= _graphics.DetailVariant;
        _list.Clear();
        foreach (int index in _queue.Sort())
        {
            if (_queue[index].Canvas is { } canvas)
                _canvases.Add(canvas);
            else
                _list.Add(_queue[index], _queue.FlatVertices(_queue[index]));
        }
        // Masks with a shape were drawn elsewhere on the way.
        Use(target, keepsPicture: true);
        _shadows.Use();
        _list.Draw();
        _masks.Release();
        _models.Release();
    }

    /// <summary>What shaders know from now on.</summary>
    public void SetView(in View view) => _viewValues.Set(view, _graphics.Sun, _shadows.FromWorld, App.Clock.Now);

    /// <summary>Makes draws go to the target.</summary>
    public void Use(RenderTarget target, bool keepsPicture)
    {
        if (!IsSmooth)
        {
            target.UsePlain(Device);
            return;
        }
        if (!target.UseSmooth(Device) && keepsPicture)
            Pictures.Copy(target, target.Size);
        target.MarkSmooth();
    }
}
