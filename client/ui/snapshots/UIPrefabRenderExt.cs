namespace Corvane.Gui;

/// <summary>Shows the pictures of a <see cref="UIPrefabRenderManager"/> on images, and releases them when they are replaced.</summary>
public static class UIPrefabRenderExt
{
    /// <summary>Releases the previous picture of an image, and shows another one in its native size.</summary>
    /// <param name="sprite">The picture, which the next call releases. Null leaves a plain rectangle.</param>
    /// <param name="movePivot">Whether the pivot of the picture is at the position of the image. Otherwise its centre is.</param>
    /// <param name="keepPosition">Whether the image keeps its position. Otherwise the position is reset to (0, 0).</param>
    /// <param name="pivotScale">How far <paramref name="movePivot"/> applies along each axis: 0 uses the centre, 1 the pivot. Null is 1 for both.</param>
    public static void SetSprite(this Image image, Sprite? sprite, bool movePivot, bool keepPosition, Vector2? pivotScale = null)
    {
        // Also if it is the same picture, because each request for a picture counts as a use.
        UIPrefabRenderManager.ReleaseSprite(image.Sprite);
        image.Sprite = sprite;
        if (sprite == null)
            return;
        image.UseNativeSize();
        image.Object.Scale = Vector3.One;
        var centre = new Vector2(.5f);
        var towardsPivot = movePivot ? pivotScale ?? Vector2.One : Vector2.Zero;
        image.Rect.Pivot = centre + (sprite.Pivot - centre) * towardsPivot;
        if (!keepPosition)
            image.Rect.Position = default;
    }
}
