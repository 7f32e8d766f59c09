namespace Corvane.World;

/// <summary>Computes where the focus of the camera may be, so that no window shows more than the land of a scene.</summary>
/// <remarks>Areas and positions are in cells, which are as wide as a world unit. Sizes are half the height of the view, in world units.</remarks>
/// <param name="MoveArea">The area in which the scene allows the focus.</param>
/// <param name="Land">The land that the view may show.</param>
readonly record struct ViewLimits(RectF MoveArea, RectF Land)
{
    /// <summary>How far a drag can pull the focus out of the area in which it may rest, in cells.</summary>
    public const float ElasticArea = 3;

    public Vector2 ClampPosition(Vector2 focus, float size)
    {
        var area = GetDragRect(size);
        return Vector2.Clamp(focus, area.Min, area.Max);
    }

    /// <summary>Returns the area in which the focus may rest. With a wider window, the focus stays further away from the edge of the land.</summary>
    public RectF GetDragRect(float size)
    {
        // The view is turned by 45 degrees against the cells, so its corners extend furthest along each axis.
        // The land must fill the window even while the player pulls the focus out of this area.
        var seen = GetCameraRectSize(size);
        float corner = (seen.X + seen.Y) / 2 / MathF.Sqrt(2) + ElasticArea;
        var min = Vector2.Max(MoveArea.Min, Land.Min + new Vector2(corner));
        var max = Vector2.Min(MoveArea.Max, Land.Max - new Vector2(corner));
        // If the window is too wide for the land, the focus stays at the middle of the land.
        var middle = (min + max) / 2;
        return RectF.FromCorners(Vector2.Min(min, middle), Vector2.Max(max, middle));
    }

    /// <summary>Returns the size of the ground that the window shows: from left to right, and from near to far.</summary>
    static Vector2 GetCameraRectSize(float size) =>
        2 * size * new Vector2(App.Window.Size.X / App.Window.Size.Y, 1 / WorldCameraController.ToCamera.Y);
}
