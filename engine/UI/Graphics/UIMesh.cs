using System.Runtime.InteropServices;

namespace Engine;

public record struct UIVertex(Vector2 Position, Vector2 UV, Color Color);

/// <summary>The triangles of a graphic. All graphics share one instance, so don't keep a reference to it.</summary>
public sealed class UIMesh
{
    readonly List<UIVertex> _vertices = [];

    /// <summary>The parts of the mesh, at least one. The last one is still growing, so <see cref="ClosePart"/> must set its length before it is read.</summary>
    readonly List<MeshPart> _parts = [default];

    public Span<UIVertex> Vertices => CollectionsMarshal.AsSpan(_vertices);

    /// <summary>Sets the texture of all triangles that are added from now on. Null, the initial value, means plain colour.</summary>
    public void Use(Texture? texture)
    {
        if (_parts[^1].Texture == texture)
            return;
        ClosePart();
        // An empty part is replaced. If the first one stayed, a graphic that is the shape of a mask would lose its texture: masks use that of the first part.
        if (_parts[^1].Count == 0)
            _parts.RemoveAt(_parts.Count - 1);
        _parts.Add(new(texture, _vertices.Count, 0));
    }

    public void Add(UIVertex a, UIVertex b, UIVertex c)
    {
        _vertices.Add(a);
        _vertices.Add(b);
        _vertices.Add(c);
    }

    /// <summary>Adds a rectangle.</summary>
    /// <param name="rect">The rectangle, relative to the graphic's pivot.</param>
    /// <param name="uv">The part of the texture that it shows, from 0 to 1.</param>
    /// <param name="color">The colour by which the texture is multiplied.</param>
    public void AddQuad(RectF rect, RectF uv, Color color)
    {
        UIVertex bottomLeft = new(rect.Min, uv.Min, color), topRight = new(rect.Max, uv.Max, color);
        Add(bottomLeft, new(new(rect.X, rect.Top), new(uv.X, uv.Top), color), topRight);
        Add(bottomLeft, topRight, new(new(rect.Right, rect.Y), new(uv.Right, uv.Y), color));
    }

    /// <summary>Adds a sprite as nine slices, so that its border keeps its size. Call <see cref="Use"/> with the sprite's texture first.</summary>
    /// <param name="rect">The rectangle to fill, relative to the graphic's pivot.</param>
    /// <param name="sprite">The sprite to draw.</param>
    /// <param name="pixelsPerUnit">How many pixels of the sprite make one UI unit.</param>
    /// <param name="color">A colour by which the sprite's colours are multiplied.</param>
    public void AddSlices(RectF rect, Sprite sprite, float pixelsPerUnit, Color color) =>
        ImageShapes.NineSlice(this, rect, ImageShapes.PartOf(sprite.Texture, sprite.Pixels), sprite, pixelsPerUnit, color);

    public void Clear()
    {
        _vertices.Clear();
        _parts.Clear();
        _parts.Add(default);
    }

    internal ReadOnlySpan<MeshPart> Parts
    {
        get
        {
            ClosePart();
            return CollectionsMarshal.AsSpan(_parts);
        }
    }

    internal void CopyTo(Span<CanvasVertex> target)
    {
        for (int i = 0; i < _vertices.Count; i++)
            target[i] = new(new(_vertices[i].Position, 0), _vertices[i].UV, CanvasVertex.Pack(_vertices[i].Color));
    }

    void ClosePart() => _parts[^1] = _parts[^1] with { Count = _vertices.Count - _parts[^1].First };
}

/// <summary>Successive vertices of a mesh that use the same texture.</summary>
internal readonly record struct MeshPart(Texture? Texture, int First, int Count);
