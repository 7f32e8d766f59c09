namespace Engine;

/// <summary>Builds the triangles of flat rectangles.</summary>
static class FlatShapes
{
    /// <summary>Writes the two triangles of a rectangle in the xy plane. Its front is on the side of negative z.</summary>
    /// <param name="six">Gets the six vertices.</param>
    /// <param name="toWorld">The transformation from the rectangle's space to the world.</param>
    /// <param name="rect">The rectangle.</param>
    /// <param name="uv">The part of the texture that the rectangle shows.</param>
    /// <param name="color">The colour, as returned by <see cref="CanvasVertex.Pack"/>.</param>
    public static void Quad(Span<CanvasVertex> six, in Matrix4x4 toWorld, RectF rect, RectF uv, uint color)
    {
        var a = new CanvasVertex(Vector3.Transform(new Vector3(rect.X, rect.Y, 0), toWorld), uv.Min, color);
        var b = new CanvasVertex(Vector3.Transform(new Vector3(rect.X, rect.Top, 0), toWorld), new(uv.X, uv.Top), color);
        var c = new CanvasVertex(Vector3.Transform(new Vector3(rect.Right, rect.Top, 0), toWorld), uv.Max, color);
        var d = new CanvasVertex(Vector3.Transform(new Vector3(rect.Right, rect.Y, 0), toWorld), new(uv.Right, uv.Y), color);
        Quad(six, a, b, c, d);
    }

    /// <summary>Writes the two triangles of a shape with four corners. Seen from the front, the corners must run clockwise.</summary>
    public static void Quad(Span<CanvasVertex> six, in CanvasVertex a, in CanvasVertex b, in CanvasVertex c, in CanvasVertex d) =>
        (six[0], six[1], six[2], six[3], six[4], six[5]) = (a, b, c, a, c, d);
}
