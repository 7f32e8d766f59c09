namespace Corvane.World;

/// <summary>The limits of the view, so that no window shows more than the land of a scene. After a drag beyond them, the view springs back.</summary>
/// <remarks>Areas and positions are in cells, which are as wide as a world unit. Sizes are half the height of the view, in world units.</remarks>
/// <param name="MoveArea">The area in which the scene allows the focus.</param>
/// <param name="Land">The land that the view may show.</param>
/// <param name="CameraSettings">The smallest and the largest size.</param>
readonly record struct ViewLimits(RectF MoveArea, RectF Land, WorldCameraSettings CameraSettings)
{
    /// <summary>How far a drag can pull the focus out of the area in which it may rest, and how far two fingers can exceed the limits of the size.</summary>
    const float ElasticArea = 3, SizeElasticArea = .5f;

    public float ClampSize(float size) => Math.Clamp(size, CameraSettings.minSize, MathF.Max(CameraSettings.minSize, CameraSettings.maxSize));

    public Vector2 ClampPosition(Vector2 focus, float size)
    {
        var area = GetDragRect(size);
        return Vector2.Clamp(focus, area.Min, area.Max);
    }

    /// <summary>Returns the size after two fingers have changed it. Beyond its limits, it changes more and more slowly.</summary>
    public float DragSize(float size, float change) => Drag(size, change, CameraSettings.minSize, CameraSettings.maxSize, SizeElasticArea);

    /// <summary>Returns the focus after a drag. Beyond its limits, it moves more and more slowly.</summary>
    public Vector2 DragFocus(Vector2 focus, Vector2 change, float size)
    {
        var area = GetDragRect(size);
        return new(Drag(focus.X, change.X, area.X, area.Right, ElasticArea), Drag(focus.Y, change.Y, area.Y, area.Top, ElasticArea));
    }

    /// <summary>Moves the view by its velocity for one frame, or lets it spring back. Returns whether the view is within all limits.</summary>
    public bool Glide(ref Vector2 focus, ref Vector2 velocity, ref float size, ref float sizeVelocity)
    {
        var area = GetDragRect(size);
        // While one value springs back, the next ones stay as they are.
        if (!Step(ref focus.X, ref velocity.X, area.X, area.Right, ElasticArea))
            return false;
        if (!Step(ref focus.Y, ref velocity.Y, area.Y, area.Top, ElasticArea))
            return false;
        return Step(ref size, ref sizeVelocity, CameraSettings.minSize, CameraSettings.maxSize, SizeElasticArea);
    }

    static float Drag(float value, float change, float low, float high, float elasticArea) =>
        MathUtils.SmoothClamp(value, low - elasticArea, high + elasticArea, change, elasticArea);

    static bool Step(ref float value, ref float velocity, float low, float high, float elasticArea)
    {
        // The approximate duration of springing back, in seconds, and a distance that is too small to be seen. The spring would take long to remove it.
        const float elasticity = .15f, unseen = .01f;
        return MathUtils.ElasticClamp(ref value, ref velocity, low - elasticArea, high + elasticArea, elasticArea, elasticity, App.Clock.Delta)
            || value > low - unseen && value < high + unseen;
    }

    /// <summary>Returns the area in which the focus may rest. With a wider window, the focus stays further away from the edge of the land.</summary>
    RectF GetDragRect(float size)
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
