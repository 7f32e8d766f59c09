namespace Engine;

/// <summary>Triangles for flat things.</summary>
static class FlatShapes
{
    /// <summary>Two triangles in the xy plane of a place. Fronts look towards -z, where the viewer stands.</summary>
    public static void Quad(Span<CanvasVertex> six, in Matrix4x4 toWorld, RectF place, RectF uv, uint color)
    {
        var a = new CanvasVertex(Vector3.Transform(new Vector3(place.X, place.Y, 0), toWorld), uv.Min, color);
        var b = new CanvasVertex(Vector3.Transform(new Vector3(place.X, place.Top, 0), toWorld), new(uv.X, uv.Top), color);
        var c = new CanvasVertex(Vector3.Transform(new Vector3(place.Right, place.Top, 0), toWorld), uv.Max, color);
        var d = new CanvasVertex(Vector3.Transform(new Vector3(place.Right, place.Y, 0), toWorld), new(uv.Right, uv.Y), color);
        Quad(six, a, b, c, d);
    }

    /// <summary>The corners run clockwise.</summary>
    public static void Quad(Span<CanvasVertex> six, in CanvasVertex a, in CanvasVertex b, in CanvasVertex c, in CanvasVertex d) =>
        (six[0], six[1], six[2], six[3], six[4], six[5]) = (a, b, c, a, c, d);
}
