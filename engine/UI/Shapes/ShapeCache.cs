using SkiaSharp;

namespace Engine;

/// <summary>Draws shapes and keeps their pictures for as long as there is space.</summary>
internal sealed class ShapeCache : IDisposable
{
    const int MostPages = 6;

    readonly Dictionary<(DrawnShape, float Scale), ShapePicture> _pictures = [];
    SpriteAtlas _atlas = new("Shapes");

    /// <summary>A number that changes when all pictures were deleted, so that graphics that show a shape must be rebuilt.</summary>
    public int Version { get; private set; }

    public ShapePicture Get(DrawnShape shape, float scale)
    {
        if (!_pictures.TryGetValue((shape, scale), out var picture))
            _pictures[(shape, scale)] = picture = Draw(shape, scale);
        return picture;
    }

    /// <summary>Deletes all pictures if there are too many, for example after many window sizes. Called in each frame, before graphics are rebuilt.</summary>
    /// <returns>Whether graphics must be rebuilt.</returns>
    public bool Trim()
    {
        if (_atlas.PageCount <= MostPages)
            return false;
        Dispose();
        _atlas = new("Shapes");
        return true;
    }

    public void Dispose()
    {
        _atlas.Dispose();
        _pictures.Clear();
        Version++;
    }

    ShapePicture Draw(DrawnShape shape, float scale)
    {
        var overhang = Round(shape.Overhang, scale, MathF.Ceiling);
        var border = Round(shape.Border, scale, MathF.Round);
        // Rounded to whole pixels, so that all edges are sharp.
        int width = Math.Max(1, (int)MathF.Round(shape.Size.X * scale)), height = Math.Max(1, (int)MathF.Round(shape.Size.Y * scale));
        var info = new SKImageInfo(width + (int)overhang.Width, height + (int)overhang.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var surface = SKSurface.Create(info);
        var canvas = surface.Canvas;
        // Flipped, because textures begin with the bottom row.
        canvas.Translate(0, info.Height);
        canvas.Scale(1, -1);
        canvas.Translate(overhang.Left, overhang.Top);
        canvas.Scale(width / shape.Size.X, height / shape.Size.Y);
        shape.Draw(canvas);

        byte[] pixels = new byte[info.BytesSize];
        unsafe
        {
            fixed (byte* first = pixels)
                surface.ReadPixels(info.WithAlphaType(SKAlphaType.Unpremul), (nint)first, info.RowBytes, 0, 0);
        }
        bool stretches = shape.Border != default;
        var slices = stretches
            ? new Edges(border.Left + overhang.Left, border.Top + overhang.Top, border.Right + overhang.Right, border.Bottom + overhang.Bottom)
            : default;
        return new(_atlas.Add(info.Width, info.Height, pixels, slices), overhang);
    }

    static Edges Round(Edges edges, float scale, Func<float, float> round) =>
        new(round(edges.Left * scale), round(edges.Top * scale), round(edges.Right * scale), round(edges.Bottom * scale));
}

/// <summary>The picture of a shape in the atlas.</summary>
/// <param name="Sprite">The whole picture, including what extends beyond the shape's rectangle.</param>
/// <param name="Overhang">How far the picture extends beyond the rectangle, in pixels.</param>
internal readonly record struct ShapePicture(Sprite Sprite, Edges Overhang);
