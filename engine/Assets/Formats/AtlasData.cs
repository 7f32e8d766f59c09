namespace Engine.Formats;

/// <summary>Many pictures on few large ones.</summary>
/// <param name="Pages">Each a PNG file.</param>
public sealed record AtlasData(IReadOnlyList<byte[]> Pages, IReadOnlyList<AtlasSprite> Sprites);

/// <summary>Where a picture lies, and how it is used. The values are those of <see cref="Sprite"/>.</summary>
/// <param name="Pixels">From the bottom left of the page.</param>
/// <param name="Pivot">(0, 0) is the bottom left.</param>
/// <param name="Border">Edges that keep their size when the picture is stretched.</param>
public sealed record AtlasSprite(string Name, int Page, RectF Pixels, Vector2 Pivot, Edges Border, float PixelsPerUnit = 100);
