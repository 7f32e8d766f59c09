namespace Engine;

/// <summary>Collects everything that a canvas shows into its <see cref="CanvasContent"/>, back to front.</summary>
internal sealed class CanvasFiller
{
    readonly UIMesh _mesh = new();
    CanvasVertex[] _placed = new CanvasVertex[1024];
    Canvas _canvas = null!;
    float _scale;
    ModelParts? _model;

    // Graphics are moved to whole pixels only on canvases that aren't rotated or seen by a camera. The origin is the canvas's position in pixels.
    bool _snaps;
    Vector2 _origin;

    public void Fill(Canvas canvas)
    {
        canvas.NeedsFilling = false;
        _canvas = canvas;
        _scale = canvas.ScaleFactor;
        var world = canvas.Object.LocalToWorld;
        _snaps = canvas.Space == CanvasSpace.Screen && world.M12 == 0 && world.M21 == 0 && MathF.Abs(world.M11 - _scale) < 1e-4f;
        _origin = world.Translation.AsVector2();

        canvas.Content.Clear();
        float above = canvas.Object.Parent is { } parent ? CanvasGroup.AlphaOf(parent) : 1;
        Add(canvas.Object, Matrix4x4.Identity, above);
    }

    void Add(SceneObject thing, in Matrix4x4 transform, float alpha)
    {
        for (int i = 0; i < thing.ComponentItems.Count; i++)
            if (thing.ComponentItems[i] is CanvasGroup { IsRunning: true } group)
                alpha = group.IgnoresAbove ? group.Alpha : alpha * group.Alpha;
        if (alpha <= 0)
            return;

        var modelAbove = _model;
        IMask? mask = null;
        Graphic? shape = null;
        for (int i = 0; i < thing.ComponentItems.Count; i++)
        {
            var component = thing.ComponentItems[i];
            if (!component.IsRunning)
                continue;
            if (component is Graphic graphic)
            {
                Add(graphic, transform, alpha);
                shape ??= graphic;
            }
            else if (component is Renderer renderer)
                _canvas.Content.Add(renderer, alpha * renderer.Opacity, _model);
            else if (component is ModelParts model)
                _model = model;
            // If an object has both a Mask and a scroll view, the Mask's shape clips the content.
            else if (component is IMask found && (mask == null || found is Mask))
                mask = found;
        }

        if (thing.ChildItems is { Count: > 0 } children)
        {
            if (mask != null)
                Begin(mask, thing.Rect, mask.HasShape ? shape : null, transform);
            for (int i = 0; i < children.Count; i++)
                AddChild(children[i], transform, alpha);
            if (mask != null)
                _canvas.Content.EndMask();
        }
        _model = modelAbove;
    }

    void AddChild(SceneObject child, in Matrix4x4 parent, float alpha)
    {
        if (!child.IsLive)
            return;
        if (child.HasRect && child.Rect.Canvas is { } canvas && canvas.Object == child && canvas.IsRunning)
        {
            if (!canvas.StandsAlone)
                _canvas.Content.Add(canvas.Content);
            return;
        }
        Add(child, LocalMatrix(child) * parent, alpha);
    }

    void Add(Graphic graphic, in Matrix4x4 transform, float alpha)
    {
        graphic.Refresh(_mesh, _scale);
        var vertices = graphic.Vertices;
        // Transparent images only receive clicks. They are often as large as the screen, so drawing them would be slow.
        if (vertices.IsEmpty || graphic is Image { Color.A: <= 0, Material: null })
            return;
        var placed = Place(vertices, transform, alpha, graphic.Snapping);
        foreach (var part in graphic.Parts)
            _canvas.Content.Add(placed.Slice(part.First, part.Count), part.Texture, graphic.Material.Alive());
    }

    void Begin(IMask mask, UIRect rect, Graphic? shape, in Matrix4x4 transform)
    {
        if (shape is { Vertices.IsEmpty: false })
        {
            Place(shape.Vertices, transform, 1, shape.Snapping);
            // The mask needs the shape at full opacity, even if the graphic itself is invisible.
            for (int i = 0; i < shape.Vertices.Length; i++)
                _placed[i] = _placed[i] with { Color = uint.MaxValue };
            _canvas.Content.BeginMask(_placed.AsSpan(0, shape.Vertices.Length), shape.Parts[0].Texture);
            return;
        }
        var local = rect.Local;
        if (transform.M12 == 0 && transform.M21 == 0 && transform.M13 == 0 && transform.M23 == 0)
        {
            var a = Vector3.Transform(new(local.Min, 0), transform).AsVector2();
            var b = Vector3.Transform(new(local.Max, 0), transform).AsVector2();
            _canvas.Content.BeginMask(RectF.FromCorners(Vector2.Min(a, b), Vector2.Max(a, b)), mask.Softness);
            return;
        }
        _mesh.Clear();
        _mesh.AddQuad(local, default, Color.White);
        Span<CanvasVertex> outline = stackalloc CanvasVertex[6];
        _mesh.CopyTo(outline);
        _canvas.Content.BeginMask(Place(outline, transform, 1, Snapping.None), null);
    }

    ReadOnlySpan<CanvasVertex> Place(ReadOnlySpan<CanvasVertex> vertices, in Matrix4x4 transform, float alpha, Snapping snapping)
    {
        if (_placed.Length < vertices.Length)
            _placed = new CanvasVertex[vertices.Length * 2];
        var shift = transform.Translation;
        bool onlyShifts = transform == Matrix4x4.CreateTranslation(shift);
        if (!_snaps || !onlyShifts)
            snapping = Snapping.None;
        if (snapping == Snapping.Origin)
            shift = new(Snap(shift.AsVector2()), shift.Z);
        for (int i = 0; i < vertices.Length; i++)
        {
            ref readonly var vertex = ref vertices[i];
            var position = onlyShifts ? vertex.Position + shift : Vector3.Transform(vertex.Position, transform);
            if (snapping == Snapping.Corners)
                position = new(Snap(position.AsVector2()), position.Z);
            _placed[i] = new(position, vertex.UV, alpha >= 1 ? vertex.Color : Fade(vertex.Color, alpha));
        }
        return _placed.AsSpan(0, vertices.Length);
    }

    Vector2 Snap(Vector2 point)
    {
        var pixel = _origin + point * _scale;
        return (new Vector2(MathF.Floor(pixel.X + .5f), MathF.Floor(pixel.Y + .5f)) - _origin) / _scale;
    }

    static uint Fade(uint color, float alpha) => color & 0xFFFFFF | (uint)((color >> 24) * alpha + .5f) << 24;

    static Matrix4x4 LocalMatrix(SceneObject thing)
    {
        var transform = thing.Scale == Vector3.One ? Matrix4x4.Identity : Matrix4x4.CreateScale(thing.Scale);
        if (!thing.Rotation.IsIdentity)
            transform *= Matrix4x4.CreateFromQuaternion(thing.Rotation);
        transform.Translation = thing.Position;
        return transform;
    }
}
