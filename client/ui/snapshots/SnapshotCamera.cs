namespace Corvane.Gui;

/// <summary>Takes pictures of objects of the game world and gives them a white rim like a sticker.</summary>
sealed class SnapshotCamera
{
    /// <summary>The longer side of a picture, in pixels. Objects with <see cref="EntityScreenshotSettings"/> have their own size.</summary>
    const int UsualSide = 384;

    /// <summary>The minimum and the maximum side of a picture, in pixels. Objects that draw nothing get the minimum.</summary>
    const int SmallestSide = 32, LargestSide = 1024;

    /// <summary>The number of pixels per world unit. <see cref="Fineness"/> increases it for sharper pictures.</summary>
    const float PixelsPerUnit = 100, Fineness = 1.5f;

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
    public Sprite Take(SceneObject thing)
    {
        var settings = thing.GetBelow<EntityScreenshotSettings>(inactive: true);
        settings?.Setup();
        var bounds = ScreenPose.Measure(thing);
        var size = bounds.Size.AsVector2();
        float longer = MathF.Max(size.X, size.Y);
        float side = settings == null ? UsualSide : MathF.Min(LargestSide, longer * PixelsPerUnit * Fineness * settings.prefabScale);
        var margins = Sticker.Margins(side);
        float scale = (side - margins.Width) / longer;
        if (!float.IsFinite(scale) || scale <= 0)
            (bounds, size, scale) = (default, default, 1);
        var pixels = Vector2.Max(size * scale + new Vector2(margins.Width, margins.Height), new(SmallestSide));
        int width = (int)MathF.Ceiling(pixels.X), height = (int)MathF.Ceiling(pixels.Y);

        // The margins differ, so the object isn't exactly in the centre of the picture.
        var middle = bounds.Center.AsVector2() + new Vector2(margins.Right - margins.Left, margins.Top - margins.Bottom) / 2 / scale;
        _camera.Size = height / scale / 2;
        _camera.Far = bounds.Size.Z + 3;
        _camera.Object.Position = Vector3.Transform(new(middle, bounds.Min.Z - 2), ToWorld);
        return new(Draw(thing, width, height))
        {
            Pivot = new Vector2(.5f) - middle * scale / new Vector2(width, height) - (settings?.PositionOffset ?? default),
        };
    }

    Texture Draw(SceneObject thing, int width, int height)
    {
        using var picture = App.Graphics.Borrow(width, height, TargetFormat.ColorDepth);
        // The object is in the scene only while the picture is taken, so that no other camera sees it.
        _scene.Add(thing);
        using (new Finally(thing.Destroy))
        {
            thing.Active = true;
            ScreenPose.HideShadows(thing);
            _camera.Render(picture);
        }
        return Sticker.Make(picture);
    }
}
