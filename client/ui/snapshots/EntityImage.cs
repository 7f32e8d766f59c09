namespace Corvane.Gui;

/// <summary>Shows a picture of an object of the game world, in the style of the icons: <c>_picture.Set(data.view)</c>.</summary>
/// <remarks>
/// To fit, pictures of objects can shrink, but never grow. Other sprites keep their own size. If several pictures are requested, only the last one is shown.
/// <see cref="UIPrefabRenderManager"/> counts the uses of its pictures. Each image releases its picture when it shows another one or is destroyed.
/// </remarks>
public sealed class EntityImage : Graphic
{
    /// <summary>Pivots only move pictures horizontally, so that all pictures have the same vertical position.</summary>
    static readonly Vector2 MovePivotScale = new(1, 0);

    readonly NewestLoad _pictures = new();
    readonly CanvasGroup _fade = new();

    /// <summary>The additional scale of a picture that is fitted into the rectangle. Null if the picture isn't fitted.</summary>
    float? _scaleAfterFit;

    public EntityImage()
    {
        TakesPointers = false;
        Rebuilt = Fit; // Also called when the size of the rectangle changes.
        Object.AddChild(image);
        image.Object.Add(_fade);
    }

    public Image image { get; } = new() { KeepsAspect = true, TakesPointers = false, Object = { Name = "Image", Active = false } };

    /// <summary>Whether pictures of objects that are too wide are scaled down.</summary>
    public bool scaleWidth { get; init; } = true;

    /// <summary>Whether pictures of objects that are too high are scaled down.</summary>
    public bool scaleHeight { get; init; }

    /// <summary>Whether pictures are moved horizontally, so that the object in them is centred. <c>Set</c> can exclude a single sprite.</summary>
    public bool movePivot { get; init; }

    /// <summary>Whether the image keeps its position when the picture changes. Otherwise it returns to the centre.</summary>
    public bool keepPosition { get; init; }

    /// <summary>Shows a picture of an object. The picture is taken first if it doesn't exist yet.</summary>
    /// <param name="spriteScale">An additional scale, which is applied after the picture was fitted into the rectangle.</param>
    public void Set(AssetReferenceGameObject reference, PictureChange? prepare = null, Action? done = null, float spriteScale = 1)
    {
        image.Object.Active = false;
        int requestFrame = App.Clock.Frame;
        _pictures.Show(this, TakePicture(reference, prepare), picture =>
        {
            Show(picture, mayMovePivot: true, scaleAfterFit: spriteScale);
            // Fade in only if the player had to wait for the picture.
            _fade.Alpha = App.Clock.Frame == requestFrame ? 1 : 0;
            _fade.FadeTo(1, .15f).InRealTime();
            done?.Invoke();
        }, discard: picture => UIPrefabRenderManager.ReleaseSprite(picture)).Forget();
    }

    /// <summary>Shows a sprite, and loads it first if necessary. An empty reference shows nothing.</summary>
    public void Set(AssetReferenceSprite reference, Action? done = null, bool mayMovePivot = true)
    {
        image.Object.Active = false;
        _pictures.Show(this, Load(reference), sprite =>
        {
            Show(sprite, mayMovePivot, scaleAfterFit: null);
            done?.Invoke();
        }).Forget();
    }

    /// <summary>Shows a sprite that is already loaded. Null shows nothing.</summary>
    public void Set(Sprite? sprite, bool mayMovePivot = true)
    {
        _pictures.Cancel();
        Show(sprite, mayMovePivot, scaleAfterFit: null);
    }

    /// <summary>Moves this instance to the position of another one, and shows the same picture at the same scale.</summary>
    public void PlaceTo(EntityImage other)
    {
        // Both images will release the picture, so each needs a use of its own.
        UIPrefabRenderManager.AddUse(other.image.Sprite);
        Set(other.image.Sprite);
        Object.WorldPosition = other.Object.WorldPosition;
        // This scale stays, because Set doesn't fit sprites into the rectangle.
        image.Object.Scale = other.image.Object.Scale;
        image.Object.Position = other.image.Object.Position;
    }

    /// <summary>Draws nothing, because <see cref="image"/> shows the picture.</summary>
    protected override void BuildMesh(UIMesh mesh) { }

    protected override void OnDestroy()
    {
        _pictures.Cancel();
        UIPrefabRenderManager.ReleaseSprite(image.Sprite);
        image.Sprite = null;
    }

    static async Task<Sprite?> Load(AssetReferenceSprite reference) => reference.guid == "" ? null : await App.Assets.LoadAsync<Sprite>(reference.guid);

    static Task<Sprite> TakePicture(AssetReferenceGameObject reference, PictureChange? prepare)
    {
        var picture = Await.Callback<Sprite>(out var taken);
        UIPrefabRenderManager.Instance.TakeScreenshot(reference, taken, prepare);
        return picture.ToTask();
    }

    void Show(Sprite? sprite, bool mayMovePivot, float? scaleAfterFit)
    {
        // This also releases the previous picture.
        image.SetSprite(sprite, mayMovePivot && movePivot, keepPosition, MovePivotScale);
        // An image without a sprite would be a white rectangle.
        image.Object.Active = sprite != null;
        _scaleAfterFit = scaleAfterFit;
        MarkDirty(Dirty.Mesh); // Calls Fit as soon as the size of the rectangle is up to date.
    }

    /// <summary>Scales the picture down if it is larger than the rectangle. Does nothing if the picture isn't fitted.</summary>
    void Fit()
    {
        if (_scaleAfterFit is not { } scaleAfterFit)
            return;
        Vector2 room = Rect.Local.Size, size = image.Rect.Size;
        float widthScale = scaleWidth ? MathF.Min(1, room.X / size.X) : 1;
        float heightScale = scaleHeight ? MathF.Min(1, room.Y / size.Y) : 1;
        image.Object.Scale = new(MathF.Min(widthScale, heightScale) * scaleAfterFit);
    }
}
