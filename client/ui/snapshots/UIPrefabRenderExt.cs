namespace Corvane.Gui;

public static class UIPrefabRenderExt
{
    /// <summary>Shows a picture in its native size and releases the previous one.</summary>
    /// <param name="sprite">The picture. The component releases it when it shows another one.</param>
    /// <param name="movePivot">Whether the pivot of the picture is at the position of the component. Otherwise its centre is.</param>
    /// <param name="keepPosition">Whether the component keeps its position. Otherwise the position is reset to (0, 0).</param>
    /// <param name="pivotScale">How far the pivot applies along each axis: 0 uses the centre, 1 the pivot.</param>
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
