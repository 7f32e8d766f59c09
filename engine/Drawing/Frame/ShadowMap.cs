using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A depth texture of the world as seen from the sun. Shaders use it to find out which points are in the shadow.</summary>
sealed class ShadowMap : IDisposable
{
    const int Pixels = 2048;

    /// <summary>The maximum distance at which objects outside the view still cast shadows into it, in world units.</summary>
    const float CasterRange = 60;

    readonly GpuDevice _device;
    readonly DepthTexture _texture = new(Pixels, Pixels, compares: true) { Name = "Shadows" };
    readonly GpuObject _framebuffer;
    readonly DrawQueue _queue;
    readonly DrawList _list;
    readonly ViewBuffer _viewValues;
    (int Frame, Matrix4x4 View) _drawnFor = (-1, default);

    public ShadowMap(GpuDevice device, ShaderValues globals, ViewBuffer viewValues)
    {
        _device = device;
        _viewValues = viewValues;
        _queue = new(globals);
        _list = new(device, globals) { Variant = ShaderVariant.ShapeOnly };
        _framebuffer = new(device, GpuKind.Framebuffer);
        uint texture = _texture.Prepare(device);
        device.UseFramebuffer(_framebuffer.Id, Pixels, Pixels);
        device.Gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, texture, 0);
        device.Gl.DrawBuffer(DrawBufferMode.None);
        device.Gl.ReadBuffer(ReadBufferMode.None);
    }

    /// <summary>The transformation from the world to the shadow map, in which x, y and the depth run from 0 to 1.</summary>
    public Matrix4x4 FromWorld { get; private set; }

    /// <summary>Draws the shadow map for a view, unless it was already drawn for the same view in this frame.</summary>
    /// <param name="view">The view that will show the shadows.</param>
    /// <param name="casters">The layers of the objects that cast shadows.</param>
    /// <param name="heights">The lowest and the highest y of the objects in the view.</param>
    /// <param name="sun">The sun.</param>
    /// <param name="renderers">All renderers in the world.</param>
    /// <param name="frame">The number of the current frame.</param>
    public void Update(in View view, LayerMask casters, (float Low, float High) heights, Sun sun, ReadOnlySpan<Renderer> renderers, int frame)
    {
        if (_drawnFor == (frame, view.ViewProjection))
            return;
        _drawnFor = (frame, view.ViewProjection);

        var sunView = ViewFromSun(view, heights, sun) with { Layers = casters, OnlyScene = view.OnlyScene };
        FromWorld = sunView.ViewProjection * new Matrix4x4(.5f, 0, 0, 0, 0, .5f, 0, 0, 0, 0, .5f, 0, .5f, .5f, .5f, 1);
        _queue.Begin(sunView);
        foreach (var renderer in renderers)
            if (renderer.CastsShadow && sunView.Sees(renderer))
                renderer.Collect(_queue);
        _list.Clear();
        foreach (int index in _queue.Sort())
            _list.Add(_queue[index], _queue.FlatVertices(_queue[index]));

        _viewValues.Set(sunView, sun, FromWorld, 0);
        _device.UseFramebuffer(_framebuffer.Id, Pixels, Pixels);
        _device.Clear(null, depth: true);
        // Increases the stored depths slightly, and more on slopes. Otherwise lit surfaces would cast shadows on themselves.
        _device.Gl.Enable(EnableCap.PolygonOffsetFill);
        _device.Gl.PolygonOffset(2, 4);
        _list.Draw();
        _device.Gl.Disable(EnableCap.PolygonOffsetFill);
    }

    public void Use() => _device.UseTexture(TextureUnits.Shadows, _texture.Prepare(_device));

    public void Dispose()
    {
        _texture.Dispose();
        _framebuffer.Dispose();
        _list.Dispose();
    }

    static View ViewFromSun(in View view, (float Low, float High) heights, Sun sun)
    {
        var direction = Vector3.Normalize(sun.Direction);
        var up = MathF.Abs(direction.Y) > .99f ? Vector3.UnitZ : Vector3.UnitY;
        var fromWorld = Matrix4x4.CreateLookToLeftHanded(Vector3.Zero, direction, up);
        Matrix4x4.Invert(view.ViewProjection, out var fromClip);

        var box = Bounds.Empty;
        foreach (var corner in (ReadOnlySpan<Vector2>)[new(-1, -1), new(1, -1), new(-1, 1), new(1, 1)])
        {
            var (near, far) = Reach(Unproject(fromClip, new(corner, -1)), Unproject(fromClip, new(corner, 1)), heights, sun.ShadowDistance);
            near = Vector3.Transform(near, fromWorld);
            far = Vector3.Transform(far, fromWorld);
            box = box.Join(new(Vector3.Min(near, far), Vector3.Max(near, far)));
        }

        // The size is rounded to whole units and the position to whole pixels. Otherwise the edges of shadows would flicker while the camera moves.
        float width = MathF.Ceiling(box.Size.X + 1), height = MathF.Ceiling(box.Size.Y + 1);
        var pixel = new Vector2(width, height) / Pixels;
        var middle = new Vector2(MathF.Round(box.Center.X / pixel.X), MathF.Round(box.Center.Y / pixel.Y)) * pixel;
        var projection = Matrix4x4.CreateOrthographicOffCenterLeftHanded(
            middle.X - width / 2, middle.X + width / 2, middle.Y - height / 2, middle.Y + height / 2, box.Min.Z - CasterRange, box.Max.Z + 1);
        return new(fromWorld, projection, (Pixels, Pixels));
    }

    /// <summary>Shortens a line of sight to the part that can contain objects: between the given heights and up to the given distance.</summary>
    static (Vector3 Near, Vector3 Far) Reach(Vector3 near, Vector3 far, (float Low, float High) heights, float distance)
    {
        var offset = far - near;
        float end = MathF.Min(1, distance / offset.Length()), start = 0;
        if (MathF.Abs(offset.Y) > 1e-4f)
        {
            float low = (heights.Low - near.Y) / offset.Y, high = (heights.High - near.Y) / offset.Y;
            start = Math.Clamp(MathF.Min(low, high), 0, end);
            end = Math.Clamp(MathF.Max(low, high), start, end);
        }
        return (near + offset * start, near + offset * end);
    }

    static Vector3 Unproject(in Matrix4x4 fromClip, Vector3 corner)
    {
        var point = Vector4.Transform(new Vector4(corner, 1), fromClip);
        return point.AsVector3() / point.W;
    }
}
