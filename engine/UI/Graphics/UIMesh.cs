using System.Runtime.InteropServices;

namespace Engine;

public record struct UIVertex(Vector2 Position, Vector2 UV, Color Color);

/// <summary>Reused by all graphics: valid during the call only.</summary>
public sealed class UIMesh
{
    readonly List<UIVertex> _vertices = [];
    readonly List<MeshPart> _parts = [];

    public Span<UIVertex> Vertices => CollectionsMarshal.AsSpan(_vertices);

    /// <summary>Triangles added from now on show this texture. Null, as at the start: plain colour.</summary>
    public void Use(Texture? texture)
    {
        if (_parts.Count > 0 && _parts[^1].Texture == texture)
            return;
        ClosePart();
        // Masks take the first part for the whole shape, so none may be empty.
        if (_parts.Count > 0 && _parts[^1].Count == 0)
            _parts.RemoveAt(_parts.Count - 1);
        _parts.Add(new(texture, _vertices.Count, 0));
    }

    public void Add(UIVertex a, UIVertex b, UIVertex c)
    {
        _vertices.Add(a);
        _vertices.Add(b);
        _vertices.Add(c);
    }

    public void AddQuad(RectF place, RectF uv, Color color)
    {
        UIVertex bottomLeft = new(place.Min, uv.Min, color), topRight = new(place.Max, uv.Max, color);
        Add(bottomLeft, new(new(place.X, place.Top), new(uv.X, uv.Top), color), topRight);
        Add(bottomLeft, topRight, new(new(place.Right, place.Y), new(uv.Right, uv.Y), color));
    }

    /// <summary>Draws a sprite whose <see cref="Sprite.Border"/> keeps its size. Needs <see cref="Use"/> of its texture before.</summary>
    /// <param name="place">Where.</param>
    /// <param name="sprite">What.</param>
    /// <param name="pixelsPerUnit">Pixels of the sprite to one unit of the canvas.</param>
    /// <param name="color">Multiplied with the sprite's.</param>
    public void AddSlices(RectF place, Sprite sprite, float pixelsPerUnit, Color color) =>
        ImageShapes.NineSlice(this, place, ImageShapes.PartOf(sprite.Texture, sprite.Pixels), sprite, pixelsPerUnit, color);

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

    void ClosePart()
    {
        if (_parts.Count > 0)
            _parts[^1] = _parts[^1] with { Count = _vertices.Count - _parts[^1].First };
    }
}

/// <summary>Vertices of a mesh that show the same texture.</summary>
internal readonly record struct MeshPart(Texture? Texture, int First, int Count);
