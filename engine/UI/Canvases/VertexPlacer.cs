using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Transforms the vertices of graphics to their canvas, and moves them to whole pixels where this makes them sharper.</summary>
internal readonly struct VertexPlacer
{
    readonly List<CanvasVertex> _placed;

    /// <summary>The position of the canvas in pixels.</summary>
    readonly Vector2 _origin;

    /// <summary>Whether graphics can be moved to whole pixels: only on canvases that aren't rotated or seen by a camera.</summary>
    readonly bool _snaps;

    /// <param name="canvas">The canvas.</param>
    /// <param name="placed">A list that <see cref="Place"/> overwrites with its result.</param>
    public VertexPlacer(Canvas canvas, List<CanvasVertex> placed)
    {
        _placed = placed;
        Scale = canvas.ScaleFactor;
        var world = canvas.Object.LocalToWorld;
        _origin = world.Translation.AsVector2();
        _snaps = canvas.Space == CanvasSpace.Screen && world.M12 == 0 && world.M21 == 0 && MathF.Abs(world.M11 - Scale) < 1e-4f;
    }

    /// <summary>How many pixels a UI unit has.</summary>
    public float Scale { get; }

    /// <summary>Transforms vertices to the canvas.</summary>
    /// <param name="vertices">The vertices, relative to their object.</param>
    /// <param name="transform">The transformation from the object to the canvas.</param>
    /// <param name="alpha">The opacity by which the colours are multiplied.</param>
    /// <param name="snapping">Which points are moved to whole pixels, if this is possible.</param>
    /// <returns>The new vertices, which are valid until the next call.</returns>
    public Span<CanvasVertex> Place(ReadOnlySpan<CanvasVertex> vertices, in Matrix4x4 transform, float alpha, Snapping snapping)
    {
        var shift = transform.Translation;
        bool onlyShifts = transform == Matrix4x4.CreateTranslation(shift);
        if (!_snaps || !onlyShifts)
            snapping = Snapping.None;
        if (snapping == Snapping.Origin)
            shift = Snap(shift);

        CollectionsMarshal.SetCount(_placed, vertices.Length);
        var placed = CollectionsMarshal.AsSpan(_placed);
        for (int i = 0; i < vertices.Length; i++)
        {
            ref readonly var vertex = ref vertices[i];
            var position = onlyShifts ? vertex.Position + shift : Vector3.Transform(vertex.Position, transform);
            if (snapping == Snapping.Corners)
                position = Snap(position);
            placed[i] = new(position, vertex.UV, alpha >= 1 ? vertex.Color : Fade(vertex.Color, alpha));
        }
        return placed;
    }

    /// <summary>Moves a point on the canvas to the nearest whole pixel. Its depth stays the same.</summary>
    Vector3 Snap(Vector3 point)
    {
        var pixel = _origin + point.AsVector2() * Scale;
        var nearest = new Vector2(MathF.Floor(pixel.X + .5f), MathF.Floor(pixel.Y + .5f));
        return new((nearest - _origin) / Scale, point.Z);
    }

    /// <summary>Multiplies the opacity of a colour, which is in the highest of its four bytes.</summary>
    static uint Fade(uint color, float alpha) => color & 0xFFFFFF | (uint)((color >> 24) * alpha + .5f) << 24;
}
