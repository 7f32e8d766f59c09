namespace Corvane.Kit;

/// <summary>Adds a white rim and a soft shadow to pictures taken while the game runs. They must look like those of Painter.cs in tools/bake.</summary>
public static class Sticker
{
    /// <summary>Returns the empty margins that a picture needs for its rim and shadow, in pixels. The game's finished pictures have the same margins.</summary>
    /// <param name="side">The longer side of the picture, in pixels.</param>
    public static Edges Margins(float side)
    {
        float unit = GetUnit(side);
        return new(5 * unit, 4 * unit, 5 * unit, 6 * unit);
    }

    /// <summary>Returns a copy of a picture with a rim and a shadow. The caller must dispose it.</summary>
    /// <param name="picture">The picture. It needs a transparent background and the <see cref="Margins"/>.</param>
    public static RenderTarget Make(RenderTarget picture)
    {
        float unit = GetUnit(Math.Max(picture.Width, picture.Height));
        using var rimmed = App.Graphics.Borrow(picture.Width, picture.Height, TargetFormat.Color);
        StickerRim.Draw(picture, rimmed, width: 2.8f * unit);
        var sticker = new RenderTarget(picture.Width, picture.Height, TargetFormat.Color);
        StickerShadow.Draw(rimmed, sticker, drop: 2.75f * unit, softness: 3.4f * unit);
        sticker.CreateMipmaps();
        return sticker;
    }

    /// <summary>Returns the unit of all lengths here, in pixels. They grow with the picture, so that small and large stickers look alike.</summary>
    static float GetUnit(float side) => side / 128;
}
