namespace Corvane.World;

/// <summary>A map of the ground whose pixels can be read and changed.</summary>
public sealed class TextureBuffer : IDisposable
{
    Bitmap? _texture;

    /// <summary>Creates an empty map. Its size is in pixels.</summary>
    public TextureBuffer(int width, int height) => Resize(width, height);

    /// <summary>The map as a texture for shaders. It is a copy, so <see cref="Apply"/> must be called after changes of single pixels or areas.</summary>
    public Bitmap texture => _texture ??= new(bounds.width, bounds.height, rawData) { Name = "Map of the ground", IsData = true };

    /// <summary>The area of the world that the map covers: x, z, width and depth.</summary>
    public Vector4 coef { get; set; } = new(0, 0, 1, 1);

    /// <summary>The whole map, in pixels.</summary>
    public RectInt bounds { get; private set; }

    /// <summary>Four bytes for each pixel, row by row, starting at the lower left corner.</summary>
    public byte[] rawData { get; private set; } = [];

    public Color this[int x, int y]
    {
        get
        {
            var pixel = rawData.AsSpan(FirstByte(x, y), 4);
            return new(pixel[0] / 255f, pixel[1] / 255f, pixel[2] / 255f, pixel[3] / 255f);
        }
        set
        {
            var pixel = rawData.AsSpan(FirstByte(x, y), 4);
            pixel[0] = ToByte(value.R);
            pixel[1] = ToByte(value.G);
            pixel[2] = ToByte(value.B);
            pixel[3] = ToByte(value.A);
        }
    }

    /// <summary>Returns the colour of the pixel at a world position, given as x and z.</summary>
    public Color At(Vector2 point)
    {
        Vector2 corner = new(coef.X, coef.Y), size = new(coef.Z, coef.W);
        var position = (point - corner) / size * new Vector2(bounds.width, bounds.height);
        return this[Math.Clamp((int)position.X, 0, bounds.width - 1), Math.Clamp((int)position.Y, 0, bounds.height - 1)];
    }

    /// <summary>Returns the pixels of an area, row by row. The area is reduced to the part inside the map.</summary>
    public Color[] GetRect(ref RectInt area)
    {
        area = Cut(area);
        var colors = new Color[area.width * area.height];
        for (int i = 0; i < colors.Length; i++)
            colors[i] = this[area.x + i % area.width, area.y + i / area.width];
        return colors;
    }

    /// <summary>Replaces the pixels of an area, row by row. If a part of it is outside the map, the colours must only be those of the part inside.</summary>
    public void SetRect(RectInt area, ReadOnlySpan<Color> colors)
    {
        area = Cut(area);
        for (int i = 0; i < Math.Min(colors.Length, area.width * area.height); i++)
            this[area.x + i % area.width, area.y + i / area.width] = colors[i];
    }

    /// <summary>Changes the pixels of an area. The change becomes visible after <see cref="Apply"/>.</summary>
    public void Modify(RectInt area, Func<Color[], RectInt, Color[]> paint)
    {
        var colors = GetRect(ref area);
        SetRect(area, paint(colors, area));
    }

    /// <summary>Changes each pixel of the map, and calls <see cref="Apply"/>.</summary>
    public void Modify(Func<Color, Color> paint)
    {
        for (int y = 0; y < bounds.height; y++)
            for (int x = 0; x < bounds.width; x++)
                this[x, y] = paint(this[x, y]);
        Apply();
    }

    public void Clear(Color color) => Modify(_ => color);

    /// <summary>Makes changes visible. The next access to <see cref="texture"/> creates a new texture.</summary>
    public void Apply() => Utils.Take(ref _texture)?.Dispose();

    /// <summary>Changes the number of pixels by adding empty ones or cutting some off. <see cref="coef"/> stays the same.</summary>
    /// <remarks>The anchor stays in place: (0, 0) is the lower left corner, (0.5, 0.5) the centre.</remarks>
    public void Resize(Vector2Int size, Vector2 anchor)
    {
        var old = bounds;
        var before = GetRect(ref old);
        Resize(size.x, size.y);
        int left = (int)(anchor.X * (size.x - old.width)), bottom = (int)(anchor.Y * (size.y - old.height));
        for (int i = 0; i < before.Length; i++)
        {
            int x = left + i % old.width, y = bottom + i / old.width;
            if (x >= 0 && y >= 0 && x < size.x && y < size.y)
                this[x, y] = before[i];
        }
        Apply();
    }

    public void Dispose() => _texture?.Dispose();

    void Resize(int width, int height)
    {
        bounds = new(0, 0, width, height);
        rawData = new byte[width * height * 4];
    }

    /// <summary>Returns the index in <see cref="rawData"/> at which a pixel begins.</summary>
    int FirstByte(int x, int y) => (x + y * bounds.width) * 4;

    static byte ToByte(float channel) => (byte)MathF.Round(255 * Math.Clamp(channel, 0, 1));

    /// <summary>Returns the part of an area that is inside the map.</summary>
    RectInt Cut(RectInt area)
    {
        int left = Math.Clamp(area.x, 0, bounds.width), bottom = Math.Clamp(area.y, 0, bounds.height);
        return new(left, bottom, Math.Clamp(area.xMax, left, bounds.width) - left, Math.Clamp(area.yMax, bottom, bounds.height) - bottom);
    }
}
