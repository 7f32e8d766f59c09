namespace Corvane.Gui.Games;

/// <summary>The soap bubble over a tile. It belongs to the cell, so it doesn't move with the tile.</summary>
/// <remarks>Usually, it is one of the tile's layers: in front of the icon, but behind the number. It leaves the tile only while that moves.</remarks>
sealed class TileBubble(BlastTileView cell, Image icon)
{
    public ShapeImage Picture { get; } = new() { TakesPointers = false, Rect = { Anchor = Anchor.Center }, Object = { Active = false } };

    /// <param name="size">The size of the cell, in UI units.</param>
    public void Show(bool isShown, float size)
    {
        Picture.Object.Active = isShown;
        if (!isShown)
            return;
        Picture.Shape = new SoapShape(MathF.Round(.455f * size));
        Picture.Rect.Position = new(0, BlastTileLook.Lift * size);
        // The previous bubble has grown and faded when it burst.
        ShowBursting(0);
    }

    /// <param name="progress">The progress of the animation, from 0 to 1.</param>
    public void ShowBursting(float progress)
    {
        Picture.Object.Scale = new(1 + .2f * progress);
        Picture.Color = Color.White.Fade(1 - progress);
    }

    /// <summary>Takes the bubble out of the tile, which is about to move.</summary>
    public void LeaveTile()
    {
        if (Picture.Object.Active)
            cell.Object.AddChild(Picture);
    }

    /// <summary>Puts the bubble back in front of the tile's icon. Does nothing if it hasn't left the tile.</summary>
    public void ReturnToTile()
    {
        if (icon.IsDestroyed || Picture.Object.Parent != cell.Object)
            return;
        icon.Object.Parent!.AddChild(Picture);
        Picture.Object.SiblingIndex = icon.Object.SiblingIndex + 1;
    }
}
