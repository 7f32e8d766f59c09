namespace Engine;

/// <summary>Computes the triangles of images.</summary>
internal static class ImageShapes
{
    // More tiles would be too small to see, and could use up all memory.
    const int MostTiles = 10_000;

    public static RectF PartOf(Texture texture, RectF pixels) =>
        new(pixels.X / texture.Width, pixels.Y / texture.Height, pixels.Width / texture.Width, pixels.Height / texture.Height);

    /// <summary>Returns the largest rectangle inside <paramref name="rect"/> that has the aspect ratio of <paramref name="size"/>, centred.</summary>
    public static RectF Fit(Vector2 size, RectF rect)
    {
        if (size.X <= 0 || size.Y <= 0)
            return rect;
        size *= MathF.Min(rect.Width / size.X, rect.Height / size.Y);
        return RectF.FromCorners(rect.Center - size / 2, rect.Center + size / 2);
    }

    /// <summary>Returns the visible part of a rectangle that is filled from one side, where <paramref name="fill"/> is a share from 0 to 1.</summary>
    public static RectF Cut(RectF whole, float fill, FillFrom from) => from switch
    {
        FillFrom.Left => whole with { Width = whole.Width * fill },
        FillFrom.Right => whole with { X = whole.Right - whole.Width * fill, Width = whole.Width * fill },
        FillFrom.Bottom => whole with { Height = whole.Height * fill },
        _ => whole with { Y = whole.Top - whole.Height * fill, Height = whole.Height * fill },
    };

    public static void NineSlice(UIMesh mesh, RectF rect, RectF uv, Sprite sprite, float pixelsPerUnit, Color color)
    {
        var border = sprite.Border;
        // If the borders of two opposite sides don't fit, both shrink.
        float shrinkX = MathF.Min(1, rect.Width * pixelsPerUnit / MathF.Max(border.Width, 1e-3f)) / pixelsPerUnit;
        float shrinkY = MathF.Min(1, rect.Height * pixelsPerUnit / MathF.Max(border.Height, 1e-3f)) / pixelsPerUnit;
        ReadOnlySpan<float> x = [rect.X, rect.X + border.Left * shrinkX, rect.Right - border.Right * shrinkX, rect.Right];
        ReadOnlySpan<float> y = [rect.Y, rect.Y + border.Bottom * shrinkY, rect.Top - border.Top * shrinkY, rect.Top];
        var pixel = uv.Size / sprite.Pixels.Size;
        ReadOnlySpan<float> u = [uv.X, uv.X + border.Left * pixel.X, uv.Right - border.Right * pixel.X, uv.Right];
        ReadOnlySpan<float> v = [uv.Y, uv.Y + border.Bottom * pixel.Y, uv.Top - border.Top * pixel.Y, uv.Top];
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
                if (x[column + 1] > x[column] && y[row + 1] > y[row])
                    mesh.AddQuad(
                        RectF.FromCorners(new(x[column], y[row]), new(x[column + 1], y[row + 1])),
                        RectF.FromCorners(new(u[column], v[row]), new(u[column + 1], v[row + 1])), color);
    }

    /// <summary>Fills a rectangle with copies of an image, starting at the bottom left. The copies at the top and right edges are cut off.</summary>
    public static void Tiles(UIMesh mesh, RectF rect, RectF uv, Vector2 tile, Color color)
    {
        if (tile.X <= 0 || tile.Y <= 0 || rect.Width / tile.X * (rect.Height / tile.Y) > MostTiles)
        {
            mesh.AddQuad(rect, uv, color);
            return;
        }
        for (float y = 0; y < rect.Height; y += tile.Y)
            for (float x = 0; x < rect.Width; x += tile.X)
            {
                var size = Vector2.Min(tile, rect.Size - new Vector2(x, y));
                mesh.AddQuad(new(rect.X + x, rect.Y + y, size.X, size.Y), new(uv.X, uv.Y, uv.Width * size.X / tile.X, uv.Height * size.Y / tile.Y), color);
            }
    }

    /// <summary>Adds the sector of an image that a clock hand passes, starting at 12 o'clock. A <paramref name="fill"/> of 1 is the whole image.</summary>
    public static void Pie(UIMesh mesh, RectF rect, RectF uv, float fill, bool clockwise, Color color)
    {
        UIVertex At(Vector2 fraction) => new(rect.Min + fraction * rect.Size, uv.Min + fraction * uv.Size, color);

        // The sector is divided at the image's corners, which lie at 1, 3, 5 and 7 eighths of a turn.
        var center = At(new(.5f));
        var last = At(new(.5f, 1));
        for (int corner = 1; corner <= 9; corner += 2)
        {
            float reached = MathF.Min(fill, corner / 8f);
            var next = At(OnEdge(reached, clockwise));
            mesh.Add(center, last, next);
            last = next;
            if (reached >= fill)
                break;
        }
    }

    /// <summary>Returns the point on the edge of the unit square to which a clock hand points. A <paramref name="turn"/> of 1 is a full turn.</summary>
    static Vector2 OnEdge(float turn, bool clockwise)
    {
        var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
        var direction = new Vector2(clockwise ? sin : -sin, cos);
        return new Vector2(.5f) + direction / MathF.Max(MathF.Abs(direction.X), MathF.Abs(direction.Y)) / 2;
    }
}
