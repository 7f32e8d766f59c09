namespace Corvane.Gui;

/// <summary>Takes pictures of objects of the game world and gives them a white rim like a sticker.</summary>
sealed class SnapshotCamera
{
    /// <summary>The longer side of a picture, in pixels. Objects with <see cref="EntityScreenshotSettings"/> have their own size.</summary>
    const int UsualSide = 384;

    /// <summary>The minimum and the maximum side of a picture, in pixels. Objects that draw nothing get the minimum.</summary>
    const int SmallestSide = 32, LargestSide = 1024;

    /// <summary>The number of pixels per world unit in pictures of objects with <see cref="EntityScreenshotSettings"/>.</summary>
    const float PixelsPerUnit = 150;

    static readonly Quaternion ToWorld = Quaternion.Inverse(ScreenPose.Rotation);

    readonly Camera _camera = new() { Enabled = false, Orthographic = true, Near = 1, Background = Color.Clear, Object = { Rotation = ToWorld } };
    readonly Scene _scene;

    /// <param name="scene">A scene that only this camera uses. Everything in it appears in the pictures.</param>
    public SnapshotCamera(Scene scene)
    {
        _scene = scene;
        _camera.OnlyScene = scene;
        scene.Add(_camera);
    }

    /// <summary>Takes a picture of an object, and destroys the object.</summary>
    /// <returns>The picture, whose pivot is the position of the object. The caller must dispose it and its texture.</returns>
    public Sprite TakeAndDestroy(SceneObject thing)
    {
        var settings = thing.GetBelow<EntityScreenshotSettings>(inactive: true);
        settings?.Setup();
        var bounds = ScreenPose.Measure(thing);
        if (bounds.IsEmpty)
            bounds = default;
        var frame = GetFrame(bounds, settings);
        _camera.Size = frame.Height / frame.Scale / 2;
        // The camera is 2 * Near in front of the object, so the near and the far plane both have the distance Near from the object.
        _camera.Object.Position = Vector3.Transform(new(frame.Center, bounds.Min.Z - 2 * _camera.Near), ToWorld);
        _camera.Far = bounds.Size.Z + 3 * _camera.Near;
        // Both are fractions of the picture's size, like the pivot.
        var centerFromObject = frame.Center * frame.Scale / new Vector2(frame.Width, frame.Height);
        var offset = settings?.PositionOffset ?? default;
        return new(Draw(thing, frame)) { Pivot = new Vector2(.5f) - centerFromObject - offset };
    }

    static Frame GetFrame(Bounds bounds, EntityScreenshotSettings? settings)
    {
        var size = bounds.Size.AsVector2();
        float longer = MathF.Max(size.X, size.Y);
        float side = settings == null ? UsualSide : MathF.Min(LargestSide, longer * PixelsPerUnit * settings.prefabScale);
        var margins = Sticker.Margins(side);
        float scale = longer > 0 ? (side - margins.Width) / longer : 1;
        var pixels = Vector2.Max(size * scale + new Vector2(margins.Width, margins.Height), new(SmallestSide));
        // The margins differ, so the object isn't exactly in the centre of the picture.
        var offset = new Vector2(margins.Right - margins.Left, margins.Top - margins.Bottom) / 2 / scale;
        return new((int)MathF.Ceiling(pixels.X), (int)MathF.Ceiling(pixels.Y), scale, bounds.Center.AsVector2() + offset);
    }

    Texture Draw(SceneObject thing, Frame frame)
    {
        using var picture = App.Graphics.Borrow(frame.Width, frame.Height, TargetFormat.ColorDepth);
        // The object is in the scene only while the picture is taken, so that no other camera sees it.
        _scene.Add(thing);
        using var end = new Finally(thing.Destroy);
        thing.Active = true;
        ScreenPose.HideShadows(thing);
        _camera.Render(picture);
        return Sticker.Make(picture);
    }

    /// <summary>The size of a picture in pixels, and what it shows.</summary>
    /// <param name="Scale">The number of pixels per world unit.</param>
    /// <param name="Center">The point at the centre of the picture, in world units relative to the position of the object.</param>
    readonly record struct Frame(int Width, int Height, float Scale, Vector2 Center);
}
