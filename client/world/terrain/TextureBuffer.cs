namespace Corvane.World;

/// <summary>A map of the ground for shaders. The four channels of each pixel are numbers, such as the distance from the shore.</summary>
/// <remarks>The game fills a map once, through <see cref="rawData"/>, and then only reads it. The methods that change pixels are for editors.</remarks>
public sealed class TextureBuffer(int width, int height) : IDisposable
{
    Bitmap? _texture;

    /// <summary>A copy of the map for shaders. After a change of the map, it stays the same until <see cref="Apply"/> is called.</summary>
    public Bitmap texture => _texture ??= new(bounds.width, bounds.height, rawData) { Name = "Map of the ground", IsData = true };

    /// <summary>The area of the world that the map covers: x, z, width and depth.</summary>
    public Vector4 coef { get; set; } = new(0, 0, 1, 1);

    /// <summary>The whole map, in pixels.</summary>
    public RectInt bounds { get; private set; } = new(0, 0, width, height);

    /// <summary>Four bytes for each pixel, row by row, starting at the lower left corner.</summary>
    public byte[] rawData { get; private set; } = new byte[4 * width * height];

    public Color this[int x, int y]
    {
        get
        {
            var bytes = BytesAt(x, y);
            return new(bytes[0] / 255f, bytes[1] / 255f, bytes[2] / 255f, bytes[3] / 255f);
        }
        set
        {
            ReadOnlySpan<byte> bytes = [ToByte(value.R), ToByte(value.G), ToByte(value.B), ToByte(value.A)];
            bytes.CopyTo(BytesAt(x, y));
        }
    }

    /// <summary>Returns the pixel at a world position, given as x and z. Outside the map, returns the nearest one.</summary>
    public Color At(Vector2 point)
    {
        Vector2 corner = new(coef.X, coef.Y), size = new(coef.Z, coef.W);
        var position = (point - corner) / size * new Vector2(bounds.width, bounds.height);
        return this[Math.Clamp((int)position.X, 0, bounds.width - 1), Math.Clamp((int)position.Y, 0, bounds.height - 1)];
    }

    /// <summary>Returns the pixels of an area, row by row. Reduces the area to the part inside the map.</summary>
    public Color[] GetRect(ref RectInt area)
    {
        area = Cut(area);
        return [.. RowByRow(area).Select(pixel => this[pixel.X, pixel.Y])];
    }

    /// <summary>Replaces the pixels of an area, row by row. If a part of it is outside the map, the colours must only be those of the part inside.</summary>
    public void SetRect(RectInt area, IEnumerable<Color> colors)
    {
        foreach (var ((x, y), color) in RowByRow(Cut(area)).Zip(colors))
            this[x, y] = color;
    }

    /// <summary>Changes the pixels of an area. The shaders see this only after <see cref="Apply"/>.</summary>
    /// <param name="paint">Receives the pixels row by row and the area inside the map, and returns the new pixels.</param>
    public void Modify(RectInt area, Func<Color[], RectInt, Color[]> paint)
    {
        var colors = GetRect(ref area);
        SetRect(area, paint(colors, area));
    }

    /// <summary>Changes each pixel of the map, and calls <see cref="Apply"/>.</summary>
    public void Modify(Func<Color, Color> paint)
    {
        foreach (var (x, y) in RowByRow(bounds))
            this[x, y] = paint(this[x, y]);
        Apply();
    }

    public void Clear(Color color) => Modify(_ => color);

    /// <summary>Adds empty pixels at the edges of the map or cuts some off, and calls <see cref="Apply"/>. <see cref="coef"/> stays the same.</summary>
    /// <param name="size">The new size in pixels.</param>
    /// <param name="anchor">The point that stays in place: (0, 0) is the lower left corner, (0.5, 0.5) the centre.</param>
    public void Resize(Vector2Int size, Vector2 anchor)
    {
        var resized = new TextureBuffer(size.x, size.y);
        int left = (int)(anchor.X * (size.x - bounds.width)), bottom = (int)(anchor.Y * (size.y - bounds.height));
        foreach (var (x, y) in RowByRow(bounds))
            if (resized.bounds.Contains(new(left + x, bottom + y)))
                resized[left + x, bottom + y] = this[x, y];
        (bounds, rawData) = (resized.bounds, resized.rawData);
        Apply();
    }

    /// <summary>Discards the <see cref="texture"/>, so that the next access creates a new one with all changes.</summary>
    public void Apply() => Utils.Take(ref _texture)?.Dispose();

    public void Dispose() => Apply();

    Span<byte> BytesAt(int x, int y) => rawData.AsSpan(4 * (x + y * bounds.width), 4);

    static byte ToByte(float channel) => (byte)MathF.Round(255 * Math.Clamp(channel, 0, 1));

    /// <summary>Returns the part of an area that is inside the map.</summary>
    RectInt Cut(RectInt area)
    {
        int left = Math.Clamp(area.x, 0, bounds.width), bottom = Math.Clamp(area.y, 0, bounds.height);
        return new(left, bottom, Math.Clamp(area.xMax, left, bounds.width) - left, Math.Clamp(area.yMax, bottom, bounds.height) - bottom);
    }

    static IEnumerable<(int X, int Y)> RowByRow(RectInt area) =>
        from y in Enumerable.Range(area.y, area.height) from x in Enumerable.Range(area.x, area.width) select (x, y);
}
