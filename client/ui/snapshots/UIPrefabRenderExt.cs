namespace Corvane.Gui;

public static class UIPrefabRenderExt
{
    /// <summary>Shows another picture in its own size, and gives the last one back.</summary>
    /// <param name="image">Where to.</param>
    /// <param name="sprite">One use of it belongs to the image from now on.</param>
    /// <param name="movePivot">The point of the picture where the thing stands lies in the place of the image. Otherwise its middle does.</param>
    /// <param name="keepPosition">The image stays where it is.</param>
    /// <param name="pivotScale">How far the pivot moves along each axis: 0 keeps the middle.</param>
    public static void SetSprite(this Image image, Sprite? sprite, bool movePivot, bool keepPosition, Vector2? pivotScale = null)
    {
        UIPrefabRenderManager.ReleaseSprite(image.Sprite);
        image.Sprite = sprite;
        if (sprite == null)
            return;
        image.UseNativeSize();
        image.Object.Scale = Vector3.One;
        var middle = new Vector2(.5f);
        image.Rect.Pivot = movePivot ? middle + (sprite.Pivot - middle) * (pivotScale ?? Vector2.One) : middle;
        if (!keepPosition)
            image.Rect.Position = default;
    }
}
