namespace Corvane.Gui;

/// <summary>Shows a picture of an object of the game world, in the style of the icons: <c>_picture.Set(data.view)</c>.</summary>
/// <remarks>Pictures of objects are scaled down if they are too large, but never enlarged. If several are requested, only the last one is shown.</remarks>
public sealed class EntityImage : Graphic
{
    /// <summary>Pivots only move pictures horizontally, so that all pictures have the same vertical position.</summary>
    static readonly Vector2 MovePivotScale = new(1, 0);

    readonly NewestLoad _pictures = new();
    readonly CanvasGroup _fade = new();

    /// <summary>The additional scale of a picture that is fitted into the rectangle. Null if the picture keeps the scale that it has.</summary>
    float? _spriteScale;

    public EntityImage()
    {
        TakesPointers = false;
        Object.AddChild(image);
        image.Object.Add(_fade);
    }

    public Image image { get; } = new() { KeepsAspect = true, TakesPointers = false, Object = { Name = "Image", Active = false } };

    /// <summary>Whether pictures that are too wide are scaled down.</summary>
    public bool scaleWidth { get; init; } = true;

    /// <summary>Whether pictures that are too high are scaled down.</summary>
    public bool scaleHeight { get; init; }

    /// <summary>Whether pictures are moved horizontally, so that the object in them is centred.</summary>
    public bool movePivot { get; init; }

    /// <summary>Whether the image keeps its position when the picture changes. Otherwise it returns to the centre.</summary>
    public bool keepPosition { get; init; }

    /// <summary>Shows a picture of an object. The picture is taken first if it doesn't exist yet.</summary>
    /// <param name="spriteScale">An additional scale, which is applied after the picture was fitted into the rectangle.</param>
    public void Set(AssetReferenceGameObject reference, PictureChange? prepare = null, Action? done = null, float spriteScale = 1)
    {
        image.Object.Active = false;
        var picture = Await.Callback<Sprite>(out var taken);
        UIPrefabRenderManager.Instance.TakeScreenshot(reference, taken, prepare);
        int asked = App.Clock.Frame;
        _pictures.Show(this, picture.ToTask(), sprite =>
        {
            // This releases the previous picture. The new one is released in the same way later.
            image.SetSprite(sprite, movePivot, keepPosition, MovePivotScale);
            image.Object.Active = true;
            // Fade in only if the player had to wait for the picture.
            _fade.Alpha = App.Clock.Frame == asked ? 1 : 0;
            _fade.FadeTo(1, .15f).InRealTime();
            _spriteScale = spriteScale;
            MarkDirty(Dirty.Mesh);
            done?.Invoke();
        }, discard: sprite => UIPrefabRenderManager.ReleaseSprite(sprite)).Forget();
    }

    /// <summary>Shows a picture from the content.</summary>
    /// <param name="reference">The name of the picture. If it is empty, nothing is shown.</param>
    /// <param name="movesPivot">Whether <see cref="movePivot"/> applies to this picture.</param>
    public void Set(AssetReferenceSprite reference, Action? done = null, bool movesPivot = true)
    {
        image.Object.Active = false;
        _pictures.Show(this, Load(reference), sprite =>
        {
            Set(sprite, movesPivot);
            done?.Invoke();
        }).Forget();
    }

    /// <summary>Shows a picture that is already loaded. Null shows nothing.</summary>
    /// <param name="movesPivot">Whether <see cref="movePivot"/> applies to this picture.</param>
    public void Set(Sprite? sprite, bool movesPivot = true)
    {
        // Does nothing if the picture comes from the last load, which has ended.
        _pictures.Cancel();
        _spriteScale = null;
        image.SetSprite(sprite, movesPivot && movePivot, keepPosition, MovePivotScale);
        // An image without a sprite would be a white rectangle.
        image.Object.Active = sprite != null;
    }

    /// <summary>Moves this instance to the position of another one, and shows the same picture at the same scale.</summary>
    public void PlaceTo(EntityImage other)
    {
        // Each instance releases its picture when it shows another one, so both must have a use of their own.
        UIPrefabRenderManager.AddUse(other.image.Sprite);
        Set(other.image.Sprite);
        Object.WorldPosition = other.Object.WorldPosition;
        image.Object.Scale = other.image.Object.Scale;
        image.Object.Position = other.image.Object.Position;
    }

    /// <summary>Fits the picture into the rectangle. This graphic draws nothing itself, but is told here when its size has changed.</summary>
    protected override void BuildMesh(UIMesh mesh)
    {
        if (_spriteScale is not { } spriteScale)
            return;
        var (room, size) = (Rect.Local.Size, image.Rect.Size);
        float fitting = MathF.Min(scaleWidth ? MathF.Min(1, room.X / size.X) : 1, scaleHeight ? MathF.Min(1, room.Y / size.Y) : 1);
        image.Object.Scale = new(fitting * spriteScale);
    }

    protected override void OnDestroy()
    {
        _pictures.Cancel();
        image.SetSprite(null, movePivot: true, keepPosition: false);
    }

    static async Task<Sprite?> Load(AssetReferenceSprite reference) => reference.guid == "" ? null : await App.Assets.LoadAsync<Sprite>(reference.guid);
}
