namespace Engine;

/// <summary>A strip along a line that turns its face to the viewer.</summary>
sealed class Ribbon
{
    CanvasVertex[] _vertices = [];

    /// <param name="view">Who looks.</param>
    /// <param name="points">In the world.</param>
    /// <param name="width">In the world.</param>
    /// <param name="colors">From the first point to the last.</param>
    /// <param name="closed">Goes on from the last point to the first.</param>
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

    /// <summary>Both borders at a point. At a corner they move out, so that the strip keeps its width.</summary>
    static (CanvasVertex Left, CanvasVertex Right) Edge(in View view, ReadOnlySpan<Vector3> points, int index, float width, Gradient colors, bool closed, int pieces)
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

    static Vector3 Side(Vector3 way, Vector3 toViewer) => Unit(Vector3.Cross(way, toViewer));

    static Vector3 Unit(Vector3 vector) => vector.LengthSquared() > 1e-12f ? Vector3.Normalize(vector) : Vector3.Zero;
}
