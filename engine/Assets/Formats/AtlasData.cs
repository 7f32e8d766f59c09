namespace Engine.Formats;

/// <summary>The content of an atlas file: many small pictures, placed on a few large ones.</summary>
/// <param name="Pages">The large pictures, each as a PNG file.</param>
/// <param name="Sprites">The small pictures.</param>
public sealed record AtlasData(IReadOnlyList<byte[]> Pages, IReadOnlyList<AtlasSprite> Sprites);

/// <summary>A small picture in an atlas: its position on the page, and the values for its <see cref="Sprite"/>.</summary>
/// <param name="Name">The name of the sprite.</param>
/// <param name="Page">The index of the page.</param>
/// <param name="Pixels">The rectangle on the page, in pixels from the bottom left corner.</param>
/// <param name="Pivot">The point of the picture that lies at its object's position. (0, 0) is the bottom left corner, (1, 1) the top right one.</param>
/// <param name="Border">The widths of the edges that keep their size when the picture is stretched.</param>
/// <param name="PixelsPerUnit">The number of pixels in one world unit.</param>
public sealed record AtlasSprite(string Name, int Page, RectF Pixels, Vector2 Pivot, Edges Border, float PixelsPerUnit = 100);
