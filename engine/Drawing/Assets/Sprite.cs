namespace Engine;

/// <summary>A rectangular part of a texture, used as a picture. In the UI, one pixel of the picture normally takes one unit.</summary>
public sealed class Sprite : Asset
{
    public Sprite(Texture texture, RectF? pixels = null)
    {
        Texture = texture;
        Pixels = pixels ?? new(0, 0, texture.Width, texture.Height);
    }

    public Texture Texture { get; }

    /// <summary>The sprite's rectangle in the texture, in pixels from the bottom left corner.</summary>
    public RectF Pixels { get; }

    /// <summary>The point of the picture that lies at its object's position. (0, 0) is the bottom left corner, (1, 1) the top right one.</summary>
    public Vector2 Pivot { get; init; } = new(.5f);

    /// <summary>The number of pixels in one world unit.</summary>
    public float PixelsPerUnit { get; init; } = 100;

    /// <summary>The widths of the edges that keep their size when the picture is stretched, in pixels.</summary>
    public Edges Border { get; init; }

    /// <summary>The sprite's rectangle in texture coordinates, in which the whole texture is 1 wide and 1 high.</summary>
    public RectF UV => new(Pixels.X / Texture.Width, Pixels.Y / Texture.Height, Pixels.Width / Texture.Width, Pixels.Height / Texture.Height);

    /// <summary>Returns the picture's rectangle relative to the <see cref="Pivot"/>, in world units.</summary>
    internal RectF LocalRect(bool flipX, bool flipY)
    {
        var size = Pixels.Size / PixelsPerUnit;
        float left = flipX ? Pivot.X - 1 : -Pivot.X, bottom = flipY ? Pivot.Y - 1 : -Pivot.Y;
        return new(left * size.X, bottom * size.Y, size.X, size.Y);
    }
}
