namespace Engine;

/// <summary>What an outer canvas takes from its window or camera: the scale, the size and the place in the world.</summary>
/// <param name="Scale">Pixels per unit.</param>
/// <param name="Pixels">Size of what it fills.</param>
/// <param name="PixelSize">Length of one pixel in the world.</param>
internal readonly record struct CanvasView(float Scale, Vector2 Pixels, float PixelSize, Vector3 Center, Quaternion Rotation)
{
    /// <summary>The one before is kept while a window has no size.</summary>
    public static CanvasView Of(Canvas canvas, CanvasView before) => canvas.Space switch
    {
        CanvasSpace.World => OfWorld(canvas, before),
        CanvasSpace.Camera when canvas.Viewer is { } camera => OfCamera(canvas, camera),
        _ => OfScreen(canvas, App.Window.Size),
    };

    /// <summary>Writes the canvas's own transform and gives its size in units.</summary>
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
        // It covers the world by its order, not by its distance; models that stand on it need room on both sides.
        float distance = (camera.Near + camera.Far) / 2;
        var size = camera.PixelSize;
        return new(ScaleFor(canvas, size), size, HeightAt(camera, distance) / size.Y,
            camera.Object.WorldPosition + camera.Object.Forward * distance, camera.Object.WorldRotation);
    }

    /// <summary>Only the sharpness of the text depends on it, so it goes in coarse steps.</summary>
    static CanvasView OfWorld(Canvas canvas, CanvasView before)
    {
        if (canvas.Viewer is not { } camera)
            return before.Scale > 0 ? before : before with { Scale = 1 };
        var place = canvas.Object.LocalToWorld;
        float distance = Vector3.Dot(place.Translation - camera.Object.WorldPosition, camera.Object.Forward);
        float height = HeightAt(camera, MathF.Max(camera.Near, distance));
        float scale = new Vector3(place.M11, place.M12, place.M13).Length() * camera.PixelSize.Y / height;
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
            // Mixed as powers, so that double in one way and half in the other make one.
            _ => MathF.Pow(ratio.X, 1 - canvas.HeightWeight) * MathF.Pow(ratio.Y, canvas.HeightWeight),
        };
    }

    /// <summary>Height of the view at a distance, in units of the world.</summary>
    static float HeightAt(Camera camera, float distance) => 2 * (camera.Orthographic ? camera.Size : distance * MathF.Tan(camera.FieldOfView * MathF.PI / 360));
}
