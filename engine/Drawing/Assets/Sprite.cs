namespace Engine;

/// <summary>A part of a texture. On a canvas one pixel is one unit.</summary>
public sealed class Sprite : Asset
{
    public Sprite(Texture texture, RectF? pixels = null)
    {
        Texture = texture;
        Pixels = pixels ?? new(0, 0, texture.Width, texture.Height);
    }

    public Texture Texture { get; }

    /// <summary>From the bottom left of the texture.</summary>
    public RectF Pixels { get; }

    /// <summary>(0, 0) is the bottom left.</summary>
    public Vector2 Pivot { get; init; } = new(.5f);

    /// <summary>Pixels to one unit of the world.</summary>
    public float PixelsPerUnit { get; init; } = 100;

    /// <summary>Edges that keep their size in a nine-slice image.</summary>
    public Edges Border { get; init; }

    /// <summary>The part as shaders take it: the whole texture is 1 wide and high.</summary>
    public RectF UV => new(Pixels.X / Texture.Width, Pixels.Y / Texture.Height, Pixels.Width / Texture.Width, Pixels.Height / Texture.Height);

    /// <summary>Around an object at zero.</summary>
    internal RectF PlaceInWorld(bool flipX, bool flipY)
    {
        var size = Pixels.Size / PixelsPerUnit;
        float left = flipX ? Pivot.X - 1 : -Pivot.X, bottom = flipY ? Pivot.Y - 1 : -Pivot.Y;
        return new(left * size.X, bottom * size.Y, size.X, size.Y);
    }
}
