namespace Engine;

/// <summary>Collects everything that a canvas shows into its <see cref="CanvasContent"/>, back to front.</summary>
/// <remarks>A struct, because canvases are filled in most frames, and that shouldn't allocate memory.</remarks>
internal readonly struct CanvasFiller
{
    readonly CanvasContent _content;
    readonly UIMesh _mesh;
    readonly VertexPlacer _placer;
    readonly MaskOpener _masks;

    CanvasFiller(Canvas canvas, UIMesh mesh, List<CanvasVertex> vertices)
    {
        _content = canvas.Content;
        _mesh = mesh;
        _placer = new(canvas, vertices);
        _masks = new(_content, _placer);
    }

    /// <summary>Replaces the content of a canvas.</summary>
    /// <param name="canvas">The canvas.</param>
    /// <param name="mesh">A mesh in which graphics are built. It is overwritten, so all canvases can share it.</param>
    /// <param name="vertices">A list in which graphics are transformed. It is overwritten, too.</param>
    public static void Fill(Canvas canvas, UIMesh mesh, List<CanvasVertex> vertices)
    {
        // Must come first: a graphic that is rebuilt below may change the canvas again, which must then be filled once more.
        canvas.NeedsFilling = false;
        canvas.Content.Clear();
        float alpha = canvas.Object.Parent is { } parent ? CanvasGroup.AlphaOf(parent) : 1;
        new CanvasFiller(canvas, mesh, vertices).AddObject(canvas.Object, Matrix4x4.Identity, alpha, model: null);
    }

    /// <summary>Adds an object and everything below it.</summary>
    /// <param name="thing">The object.</param>
    /// <param name="transform">The transformation from the object to the canvas.</param>
    /// <param name="alphaAbove">The opacity that results from the canvas groups above the object.</param>
    /// <param name="model">The model to which the object belongs, or null.</param>
    void AddObject(SceneObject thing, in Matrix4x4 transform, float alphaAbove, ModelParts? model)
    {
        float alpha = GetAlpha(thing, alphaAbove);
        if (alpha <= 0)
            return;
        for (int i = 0; i < thing.ComponentItems.Count; i++)
        {
            var component = thing.ComponentItems[i];
            if (!component.IsRunning)
                continue;
            if (component is Graphic graphic)
                AddGraphic(graphic, transform, alpha);
            else if (component is Renderer renderer)
                _content.Add(renderer, alpha * renderer.Opacity, model);
            else if (component is ModelParts parts)
                model = parts; // The renderers of the model are on the objects below this one.
        }
        AddChildren(thing, transform, alpha, model);
    }

    /// <summary>Returns the opacity of an object, including that of the canvas groups above it.</summary>
    static float GetAlpha(SceneObject thing, float alphaAbove)
    {
        float alpha = alphaAbove;
        for (int i = 0; i < thing.ComponentItems.Count; i++)
            if (thing.ComponentItems[i] is CanvasGroup { IsRunning: true } group)
                alpha = group.IgnoresAbove ? group.Alpha : alpha * group.Alpha;
        return alpha;
    }

    void AddGraphic(Graphic graphic, in Matrix4x4 transform, float alpha)
    {
        graphic.Refresh(_mesh, _placer.Scale);
        // Transparent images only receive clicks. They are often as large as the screen, so drawing them would be slow.
        bool isInvisible = graphic.Vertices.IsEmpty || graphic is Image { Color.A: <= 0, Material: null };
        if (isInvisible)
            return;
        var placed = _placer.Place(graphic.Vertices, transform, alpha, graphic.Snapping);
        foreach (var part in graphic.Parts)
            _content.Add(placed.Slice(part.First, part.Count), part.Texture, graphic.Material.Alive());
    }

    void AddChildren(SceneObject parent, in Matrix4x4 transform, float alpha, ModelParts? model)
    {
        if (parent.ChildItems is not { Count: > 0 } children)
            return;
        bool isMasked = _masks.TryBegin(parent, transform);
        for (int i = 0; i < children.Count; i++)
            AddChild(children[i], transform, alpha, model);
        if (isMasked)
            _content.EndMask();
    }

    void AddChild(SceneObject child, in Matrix4x4 parent, float alpha, ModelParts? model)
    {
        if (!child.IsLive)
            return;
        if (GetOwnCanvas(child) is not { } nested)
            AddObject(child, GetLocalMatrix(child) * parent, alpha, model);
        // A nested canvas is filled on its own. If it also has its own sorting order, it isn't drawn as a part of this canvas.
        else if (!nested.StandsAlone)
            _content.Add(nested.Content);
    }

    /// <summary>Returns the canvas that begins at an object, or null if the object belongs to the same canvas as its parent.</summary>
    static Canvas? GetOwnCanvas(SceneObject thing) =>
        thing.HasRect && thing.Rect.Canvas is { IsRunning: true } canvas && canvas.Object == thing ? canvas : null;

    /// <summary>Returns the transformation from an object to its parent.</summary>
    static Matrix4x4 GetLocalMatrix(SceneObject thing)
    {
        var transform = thing.Scale == Vector3.One ? Matrix4x4.Identity : Matrix4x4.CreateScale(thing.Scale);
        if (!thing.Rotation.IsIdentity)
            transform *= Matrix4x4.CreateFromQuaternion(thing.Rotation);
        transform.Translation = thing.Position;
        return transform;
    }
}
