namespace Engine;

/// <summary>Collects everything that a canvas shows into its <see cref="CanvasContent"/>, back to front.</summary>
internal sealed class CanvasFiller
{
    readonly UIMesh _mesh = new();

    /// <summary>The result of the last <see cref="Place"/>. The array is reused.</summary>
    CanvasVertex[] _placed = new CanvasVertex[1024];

    // The following fields describe the canvas that is being filled.

    Canvas _canvas = null!;

    /// <summary>How many pixels a UI unit has.</summary>
    float _scale;

    /// <summary>Whether graphics are moved to whole pixels. Only on canvases that aren't rotated or seen by a camera.</summary>
    bool _snaps;

    /// <summary>The position of the canvas in pixels.</summary>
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
        AddObject(canvas.Object, Matrix4x4.Identity, above, null);
    }

    /// <summary>Adds an object and everything below it.</summary>
    /// <param name="thing">The object.</param>
    /// <param name="transform">The transformation from the object to the canvas.</param>
    /// <param name="alpha">The opacity that results from the canvas groups above the object.</param>
    /// <param name="model">The model to which the object belongs, or null.</param>
    void AddObject(SceneObject thing, in Matrix4x4 transform, float alpha, ModelParts? model)
    {
        for (int i = 0; i < thing.ComponentItems.Count; i++)
            if (thing.ComponentItems[i] is CanvasGroup { IsRunning: true } group)
                alpha = group.IgnoresAbove ? group.Alpha : alpha * group.Alpha;
        if (alpha <= 0)
            return;

        IMask? mask = null;
        // The first graphic. If the object has a mask, this is the mask's shape.
        Graphic? shape = null;
        for (int i = 0; i < thing.ComponentItems.Count; i++)
        {
            var component = thing.ComponentItems[i];
            if (!component.IsRunning)
                continue;
            if (component is Graphic graphic)
            {
                AddGraphic(graphic, transform, alpha);
                shape ??= graphic;
            }
            else if (component is Renderer renderer)
                _canvas.Content.Add(renderer, alpha * renderer.Opacity, model);
            // Applies to the renderers after it and to everything below the object.
            else if (component is ModelParts parts)
                model = parts;
            // If an object has both a Mask and a scroll view, the Mask's shape clips the content.
            else if (component is IMask found && (mask == null || found is Mask))
                mask = found;
        }

        if (thing.ChildItems is not { Count: > 0 } children)
            return;
        if (mask != null)
            BeginMask(mask, thing.Rect, mask.HasShape ? shape : null, transform);
        for (int i = 0; i < children.Count; i++)
            AddChild(children[i], transform, alpha, model);
        if (mask != null)
            _canvas.Content.EndMask();
    }

    void AddChild(SceneObject child, in Matrix4x4 parent, float alpha, ModelParts? model)
    {
        if (!child.IsLive)
            return;
        bool hasOwnCanvas = child.HasRect && child.Rect.Canvas is { IsRunning: true } own && own.Object == child;
        if (hasOwnCanvas)
        {
            // That canvas collects its own content.
            var canvas = child.Rect.Canvas!;
            if (!canvas.StandsAlone)
                _canvas.Content.Add(canvas.Content);
            return;
        }
        AddObject(child, LocalMatrix(child) * parent, alpha, model);
    }

    void AddGraphic(Graphic graphic, in Matrix4x4 transform, float alpha)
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

    /// <summary>Begins to clip everything that is added to the canvas.</summary>
    /// <param name="mask">The mask.</param>
    /// <param name="rect">The rectangle of the mask.</param>
    /// <param name="shape">The graphic whose shape clips the content, or null to clip it to the rectangle.</param>
    /// <param name="transform">The transformation from the mask to the canvas.</param>
    void BeginMask(IMask mask, UIRect rect, Graphic? shape, in Matrix4x4 transform)
    {
        bool isRotated = transform is not { M12: 0, M21: 0, M13: 0, M23: 0 };
        if (shape is { Vertices.IsEmpty: false })
            BeginShapeMask(shape, transform);
        else if (isRotated)
            BeginRotatedMask(rect.Local, transform);
        else
        {
            // An upright rectangle needs no texture.
            var a = Vector3.Transform(new(rect.Local.Min, 0), transform).AsVector2();
            var b = Vector3.Transform(new(rect.Local.Max, 0), transform).AsVector2();
            _canvas.Content.BeginMask(RectF.FromCorners(Vector2.Min(a, b), Vector2.Max(a, b)), mask.Softness);
        }
    }

    void BeginShapeMask(Graphic shape, in Matrix4x4 transform)
    {
        var outline = Place(shape.Vertices, transform, 1, shape.Snapping);
        // The mask needs the shape at full opacity, even if the graphic itself is invisible.
        foreach (ref var vertex in outline)
            vertex = vertex with { Color = uint.MaxValue };
        _canvas.Content.BeginMask(outline, shape.Parts[0].Texture);
    }

    /// <summary>Begins a mask with a rotated rectangle, which counts as a shape.</summary>
    void BeginRotatedMask(RectF rect, in Matrix4x4 transform)
    {
        _mesh.Clear();
        _mesh.AddQuad(rect, default, Color.White);
        Span<CanvasVertex> corners = stackalloc CanvasVertex[6];
        _mesh.CopyTo(corners);
        _canvas.Content.BeginMask(Place(corners, transform, 1, Snapping.None), null);
    }

    /// <summary>Transforms vertices to the canvas. The result is valid until the next call.</summary>
    Span<CanvasVertex> Place(ReadOnlySpan<CanvasVertex> vertices, in Matrix4x4 transform, float alpha, Snapping snapping)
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

    /// <summary>Moves a point on the canvas to the nearest whole pixel.</summary>
    Vector2 Snap(Vector2 point)
    {
        var pixel = _origin + point * _scale;
        return (new Vector2(MathF.Floor(pixel.X + .5f), MathF.Floor(pixel.Y + .5f)) - _origin) / _scale;
    }

    /// <summary>Multiplies the opacity of a colour, which is in the highest of its four bytes.</summary>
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
