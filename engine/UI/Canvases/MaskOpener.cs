namespace Engine;

/// <summary>Clips the children of objects that have an <see cref="IMask"/>, while a canvas is filled.</summary>
internal readonly struct MaskOpener(CanvasContent content, VertexPlacer placer)
{
    /// <summary>If the object has a mask, clips everything that is added to the canvas until <see cref="CanvasContent.EndMask"/> is called.</summary>
    /// <param name="thing">The object. Its graphics must be up to date, because the mask can have the shape of one of them.</param>
    /// <param name="transform">The transformation from the object to the canvas.</param>
    /// <returns>False if the object has no mask. <see cref="CanvasContent.EndMask"/> must not be called then.</returns>
    public bool TryBegin(SceneObject thing, in Matrix4x4 transform)
    {
        if (FindMask(thing) is not { } mask)
            return false;
        bool isRotated = transform is not { M12: 0, M21: 0, M13: 0, M23: 0 };
        if (mask.HasShape && FindGraphic(thing) is { Vertices.IsEmpty: false } shape)
            BeginShape(shape, transform);
        else if (isRotated)
            BeginRotatedRectangle(thing.Rect.Local, transform);
        else
            BeginRectangle(thing.Rect.Local, transform, mask.Softness);
        return true;
    }

    /// <summary>Returns the mask of an object, or null. If the object has both a <see cref="Mask"/> and a scroll view, the <see cref="Mask"/> counts.</summary>
    static IMask? FindMask(SceneObject thing)
    {
        IMask? found = null;
        for (int i = 0; i < thing.ComponentItems.Count; i++)
            if (thing.ComponentItems[i] is IMask mask && thing.ComponentItems[i].IsRunning && (found == null || mask is Mask))
                found = mask;
        return found;
    }

    /// <summary>Returns the first graphic of an object, or null.</summary>
    static Graphic? FindGraphic(SceneObject thing)
    {
        for (int i = 0; i < thing.ComponentItems.Count; i++)
            if (thing.ComponentItems[i] is Graphic { IsRunning: true } graphic)
                return graphic;
        return null;
    }

    void BeginShape(Graphic shape, in Matrix4x4 transform)
    {
        var outline = placer.Place(shape.Vertices, transform, 1, shape.Snapping);
        // The mask needs the shape at full opacity, even if the graphic itself is invisible.
        foreach (ref var vertex in outline)
            vertex = vertex with { Color = uint.MaxValue };
        // A mask has only one texture, so all of the shape uses that of its first part.
        content.BeginMask(outline, shape.Parts[0].Texture);
    }

    void BeginRectangle(RectF rect, in Matrix4x4 transform, float softness)
    {
        var a = Vector3.Transform(new(rect.Min, 0), transform).AsVector2();
        var b = Vector3.Transform(new(rect.Max, 0), transform).AsVector2();
        // The corners change places if the object is mirrored.
        content.BeginMask(RectF.FromCorners(Vector2.Min(a, b), Vector2.Max(a, b)), softness);
    }

    /// <summary>Clips to a rotated rectangle, which must be drawn like any other shape: as two triangles.</summary>
    void BeginRotatedRectangle(RectF rect, in Matrix4x4 transform)
    {
        CanvasVertex bottomLeft = Corner(rect.X, rect.Y), topRight = Corner(rect.Right, rect.Top);
        Span<CanvasVertex> triangles =
            [bottomLeft, Corner(rect.X, rect.Top), topRight, bottomLeft, topRight, Corner(rect.Right, rect.Y)];
        content.BeginMask(placer.Place(triangles, transform, 1, Snapping.None), texture: null);

        static CanvasVertex Corner(float x, float y) => new(new(x, y, 0), UV: default, Color: uint.MaxValue);
    }
}
