using SkiaSharp;

namespace Engine;

/// <summary>The pictures of all shapes that are shown.</summary>
internal sealed class ShapeCache : IDisposable
{
    const int MostPages = 6;

    readonly Dictionary<(DrawnShape, float Scale), ShapePicture> _pictures = [];
    SpriteAtlas _atlas = new("Shapes");

    /// <summary>Rises when all pictures were thrown away: whoever shows one has to ask again.</summary>
    public int Version { get; private set; }

    public ShapePicture Get(DrawnShape shape, float scale)
    {
        if (!_pictures.TryGetValue((shape, scale), out var picture))
            _pictures[(shape, scale)] = picture = Draw(shape, scale);
        return picture;
    }

    /// <summary>Before a frame: starts anew when there is too much, such as after many sizes of the window.</summary>
    /// <returns>Whether graphics have to be built anew.</returns>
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
        // Whole pixels, so that stretched and plain edges alike stay sharp.
        int width = Math.Max(1, (int)MathF.Round(shape.Size.X * scale)), height = Math.Max(1, (int)MathF.Round(shape.Size.Y * scale));
        var info = new SKImageInfo(width + (int)overhang.Width, height + (int)overhang.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var surface = SKSurface.Create(info);
        var canvas = surface.Canvas;
        // Rows of textures run upwards.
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
        var slices = stretches ? new Edges(border.Left + overhang.Left, border.Top + overhang.Top, border.Right + overhang.Right, border.Bottom + overhang.Bottom) : default;
        return new(_atlas.Add(info.Width, info.Height, pixels, slices), overhang);
    }

    static Edges Round(Edges edges, float scale, Func<float, float> round) =>
        new(round(edges.Left * scale), round(edges.Top * scale), round(edges.Right * scale), round(edges.Bottom * scale));
}

/// <param name="Sprite">With its overhang.</param>
/// <param name="Overhang">In pixels.</param>
internal readonly record struct ShapePicture(Sprite Sprite, Edges Overhang);
