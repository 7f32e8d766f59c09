namespace Engine;

/// <summary>The scale, size and position that a canvas without a parent canvas takes from its window or camera.</summary>
/// <param name="Scale">Pixels per UI unit.</param>
/// <param name="Pixels">The size of the window or of the camera's view, in pixels.</param>
/// <param name="PixelSize">The length of one pixel, in world units.</param>
internal readonly record struct CanvasView(float Scale, Vector2 Pixels, float PixelSize, Vector3 Center, Quaternion Rotation)
{
    /// <summary>Computes the scale, size and position of a canvas from the window or the camera. For a canvas in the world, only the scale.</summary>
    /// <param name="canvas">A canvas without a parent canvas.</param>
    /// <param name="before">The previous result for this canvas.</param>
    public static CanvasView Of(Canvas canvas, CanvasView before) => canvas.Space switch
    {
        CanvasSpace.World => OfWorld(canvas, before),
        CanvasSpace.Camera when canvas.Viewer is { } camera => OfCamera(canvas, camera),
        _ => OfScreen(canvas, App.Window.Size),
    };

    /// <summary>Sets the position, rotation and scale of the canvas's object and returns the size of the canvas in UI units.</summary>
    public Vector2 Place(SceneObject canvas, Vector2 pivot)
    {
        var fromCenter = (pivot - new Vector2(.5f)) * Pixels * PixelSize;
        canvas.WorldRotation = Rotation;
        canvas.Scale = new(Scale * PixelSize);
        canvas.WorldPosition = Center + Vector3.Transform(new(fromCenter, 0), Rotation);
        return Pixels / Scale;
    }

    static CanvasView OfScreen(Canvas canvas, Vector2 size) => new(ScaleFor(canvas, size), size, 1, new(size / 2, 0), Quaternion.Identity);

    static CanvasView OfCamera(Canvas canvas, Camera camera)
    {
        // The sorting order decides what the canvas covers, so any distance would do. In the middle of the camera's range, its models have the most space.
        float distance = (camera.Near + camera.Far) / 2;
        var size = camera.PixelSize;
        return new(ScaleFor(canvas, size), size, HeightAt(camera, distance) / size.Y,
            camera.Object.WorldPosition + camera.Object.Forward * distance, camera.Object.WorldRotation);
    }

    /// <summary>Updates the scale of a canvas in the world. The scale only affects how sharp text and shapes are, so it changes in coarse steps.</summary>
    static CanvasView OfWorld(Canvas canvas, CanvasView before)
    {
        if (canvas.Viewer is not { } camera)
            return before.Scale > 0 ? before : before with { Scale = 1 };
        var transform = canvas.Object.LocalToWorld;
        float distance = Vector3.Dot(transform.Translation - camera.Object.WorldPosition, camera.Object.Forward);
        float height = HeightAt(camera, MathF.Max(camera.Near, distance));
        float scale = new Vector3(transform.M11, transform.M12, transform.M13).Length() * camera.PixelSize.Y / height;
        if (before.Scale > 0 && scale > before.Scale * .6f && scale < before.Scale * 1.05f || !float.IsFinite(scale))
            return before;
        float step = MathF.Pow(2, MathF.Ceiling(MathF.Log2(scale) * 2) / 2);
        return before with { Scale = Math.Clamp(step, .25f, 4) };
    }

    static float ScaleFor(Canvas canvas, Vector2 pixels)
    {
        if (canvas.ReferenceSize is not { } reference)
            return App.Window.Scale;
        var ratio = pixels / reference;
        return canvas.ScaleMatch switch
        {
            ScaleMatch.Smaller => MathF.Min(ratio.X, ratio.Y),
            ScaleMatch.Larger => MathF.Max(ratio.X, ratio.Y),
            // A weighted geometric mean. With equal weights, twice the width and half the height give a scale of 1.
            _ => MathF.Pow(ratio.X, 1 - canvas.HeightWeight) * MathF.Pow(ratio.Y, canvas.HeightWeight),
        };
    }

    /// <summary>Returns the height of the camera's view at a distance from the camera, in world units.</summary>
    static float HeightAt(Camera camera, float distance) => 2 * (camera.Orthographic ? camera.Size : distance * MathF.Tan(camera.FieldOfView * MathF.PI / 360));
}
