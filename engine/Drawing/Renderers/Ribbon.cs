namespace Engine;

/// <summary>Builds the triangles of a strip along a line. The strip turns its flat side to the viewer.</summary>
sealed class Ribbon
{
    CanvasVertex[] _vertices = [];

    /// <summary>Returns the triangles of the strip, three vertices each. They are valid until the next call.</summary>
    /// <param name="view">The view that the strip faces.</param>
    /// <param name="points">The points of the line, in the world.</param>
    /// <param name="width">The width of the strip in world units.</param>
    /// <param name="colors">The colours from the first point to the last.</param>
    /// <param name="closed">Whether the strip also connects the last point with the first.</param>
    public ReadOnlySpan<CanvasVertex> Build(in View view, ReadOnlySpan<Vector3> points, float width, Gradient colors, bool closed = false)
    {
        int pieces = points.Length - (closed ? 0 : 1);
        if (pieces < 1 || width <= 0)
            return [];
        if (_vertices.Length < pieces * 6)
            _vertices = new CanvasVertex[pieces * 6];
        var (left, right) = Edge(view, points, 0, width, colors, closed, pieces);
        for (int i = 0; i < pieces; i++)
        {
            var (nextLeft, nextRight) = Edge(view, points, i + 1, width, colors, closed, pieces);
            FlatShapes.Quad(_vertices.AsSpan(i * 6, 6), left, nextLeft, nextRight, right);
            (left, right) = (nextLeft, nextRight);
        }
        return _vertices.AsSpan(0, pieces * 6);
    }

    /// <summary>Returns the two edges of the strip at a point. At corners they are farther apart, so that the strip keeps its width.</summary>
    static (CanvasVertex Left, CanvasVertex Right) Edge(
        in View view, ReadOnlySpan<Vector3> points, int index, float width, Gradient colors, bool closed, int pieces)
    {
        int count = points.Length, at = index % count;
        var point = points[at];
        var before = closed || at > 0 ? point - points[(at + count - 1) % count] : Vector3.Zero;
        var after = closed || at < count - 1 ? points[(at + 1) % count] - point : Vector3.Zero;
        var toViewer = view.IsOrthographic ? -view.Forward : view.Position - point;
        var sideBefore = Side(before, toViewer);
        var sideAfter = Side(after, toViewer);
        var side = Unit(sideBefore + sideAfter);
        float turn = Vector3.Dot(side, sideAfter == Vector3.Zero ? sideBefore : sideAfter);
        side *= width / 2 / MathF.Max(turn, .4f);
        float along = (float)index / pieces;
        uint color = CanvasVertex.Pack(colors.At(along));
        return (new(point - side, new(along, 0), color), new(point + side, new(along, 1), color));
    }

    static Vector3 Side(Vector3 direction, Vector3 toViewer) => Unit(Vector3.Cross(direction, toViewer));

    static Vector3 Unit(Vector3 vector) => vector.LengthSquared() > 1e-12f ? Vector3.Normalize(vector) : Vector3.Zero;
}
