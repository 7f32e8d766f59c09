namespace Corvane.World;

/// <summary>A map of the ground whose pixels can be read and painted.</summary>
public sealed class TextureBuffer : IDisposable
{
    Bitmap? _texture;

    /// <param name="width">In pixels.</param>
    /// <param name="height">In pixels.</param>
    public TextureBuffer(int width, int height) => Resize(width, height);

    /// <summary>What shaders see. <see cref="Apply"/> replaces it.</summary>
    public Bitmap texture => _texture ??= new(bounds.width, bounds.height, rawData) { Name = "Map of the ground", IsData = true };

    /// <summary>Where in the world the map lies: its first corner along x and z, and its size.</summary>
    public Vector4 coef { get; set; } = new(0, 0, 1, 1);

    public RectInt bounds { get; private set; }

    /// <summary>Four bytes for each pixel, from the lower left corner, row by row.</summary>
    public byte[] rawData { get; private set; } = [];

    public Color this[int x, int y]
    {
        get => new(rawData[At(x, y)] / 255f, rawData[At(x, y) + 1] / 255f, rawData[At(x, y) + 2] / 255f, rawData[At(x, y) + 3] / 255f);
        set
        {
            for (int channel = 0; channel < 4; channel++)
                rawData[At(x, y) + channel] = (byte)MathF.Round(255 * Math.Clamp(channel switch { 0 => value.R, 1 => value.G, 2 => value.B, _ => value.A }, 0, 1));
        }
    }

    /// <summary>What the map says of a point of the world, along x and z.</summary>
    public Color At(Vector2 point)
    {
        var place = (point - new Vector2(coef.X, coef.Y)) / new Vector2(coef.Z, coef.W) * new Vector2(bounds.width, bounds.height);
        return this[Math.Clamp((int)place.X, 0, bounds.width - 1), Math.Clamp((int)place.Y, 0, bounds.height - 1)];
    }

    /// <summary>The pixels of an area, row by row.</summary>
    /// <param name="area">Is cut to the map.</param>
    public Color[] GetRect(ref RectInt area)
    {
        area = Cut(area);
        var colors = new Color[area.width * area.height];
        for (int i = 0; i < colors.Length; i++)
            colors[i] = this[area.x + i % area.width, area.y + i / area.width];
        return colors;
    }

    /// <param name="area">Is cut to the map; the colours are those of the cut area.</param>
    /// <param name="colors">Row by row.</param>
    public void SetRect(RectInt area, ReadOnlySpan<Color> colors)
    {
        area = Cut(area);
        for (int i = 0; i < Math.Min(colors.Length, area.width * area.height); i++)
            this[area.x + i % area.width, area.y + i / area.width] = colors[i];
    }

    /// <summary>Repaints an area. It is seen after <see cref="Apply"/>.</summary>
    public void Modify(RectInt area, Func<Color[], RectInt, Color[]> paint)
    {
        var colors = GetRect(ref area);
        SetRect(area, paint(colors, area));
    }

    /// <summary>Repaints each pixel.</summary>
    public void Modify(Func<Color, Color> paint)
    {
        for (int y = 0; y < bounds.height; y++)
            for (int x = 0; x < bounds.width; x++)
                this[x, y] = paint(this[x, y]);
        Apply();
    }

    public void Clear(Color color) => Modify(_ => color);

    /// <summary>Shows what was painted.</summary>
    public void Apply()
    {
        _texture?.Dispose();
        _texture = null;
    }

    /// <summary>Gives it another size. What is new is empty.</summary>
    /// <param name="size">In pixels.</param>
    /// <param name="anchor">Where the old picture stays: (0, 0) is the lower left corner, (.5, .5) the middle.</param>
    public void Resize(Vector2Int size, Vector2 anchor)
    {
        var old = bounds;
        var before = GetRect(ref old);
        Resize(size.x, size.y);
        int left = (int)(anchor.X * (size.x - old.width)), bottom = (int)(anchor.Y * (size.y - old.height));
        for (int i = 0; i < before.Length; i++)
            if (left + i % old.width is var x && bottom + i / old.width is var y && x >= 0 && y >= 0 && x < size.x && y < size.y)
                this[x, y] = before[i];
        Apply();
    }

    public void Dispose() => _texture?.Dispose();

    void Resize(int width, int height)
    {
        bounds = new(0, 0, width, height);
        rawData = new byte[width * height * 4];
    }

    int At(int x, int y) => (x + y * bounds.width) * 4;

    RectInt Cut(RectInt area)
    {
        int left = Math.Clamp(area.x, 0, bounds.width), bottom = Math.Clamp(area.y, 0, bounds.height);
        return new(left, bottom, Math.Clamp(area.xMax, left, bounds.width) - left, Math.Clamp(area.yMax, bottom, bounds.height) - bottom);
    }
}
