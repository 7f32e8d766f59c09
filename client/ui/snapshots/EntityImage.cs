namespace Corvane.Gui;

/// <summary>Shows a picture of something of the world, which looks like an icon: <c>_picture.Set(data.view)</c>.</summary>
/// <remarks>Pictures of the world are shrunk to fit, but never enlarged. The newest request counts.</remarks>
public sealed class EntityImage : Graphic
{
    /// <summary>Pictures may stand left or right of their middle, but all at the same height.</summary>
    static readonly Vector2 MovePivotScale = new(1, 0);

    readonly NewestLoad _pictures = new();
    readonly CanvasGroup _fade = new();

    /// <summary>How much larger than fitting the picture is. Null: it was given its size.</summary>
    float? _spriteScale;

    public EntityImage()
    {
        TakesPointers = false;
        Object.AddChild(image);
        image.Object.Add(_fade);
    }

    /// <summary>The picture.</summary>
    public Image image { get; } = new() { KeepsAspect = true, TakesPointers = false, Object = { Name = "Image", Active = false } };

    /// <summary>Shrinks what is too wide.</summary>
    public bool scaleWidth { get; init; } = true;

    /// <summary>Shrinks what is too high.</summary>
    public bool scaleHeight { get; init; }

    /// <summary>The thing stands in the middle, wherever that is in its picture.</summary>
    public bool movePivot { get; init; }

    /// <summary>The picture stays where it was put.</summary>
    public bool keepPosition { get; init; }

    /// <summary>Takes a picture of the thing, or shows the one that there is.</summary>
    /// <param name="reference">Its template.</param>
    /// <param name="prepare">Can change the thing before its picture is taken.</param>
    /// <param name="done">The picture is there.</param>
    /// <param name="spriteScale">Makes it larger or smaller than fitting.</param>
    public void Set(AssetReferenceGameObject reference, PictureChange? prepare = null, Action? done = null, float spriteScale = 1)
    {
        image.Object.Active = false;
        var picture = Await.Callback<Sprite>(out var taken);
        UIPrefabRenderManager.Instance.TakeScreenshot(reference, taken, prepare);
        int asked = App.Clock.Frame;
        _pictures.Show(this, picture.ToTask(), sprite =>
        {
            image.SetSprite(sprite, movePivot, keepPosition, MovePivotScale);
            image.Object.Active = true;
            // Only what has let the player wait comes softly.
            _fade.Alpha = App.Clock.Frame == asked ? 1 : 0;
            _fade.FadeTo(1, .15f).InRealTime();
            _spriteScale = spriteScale;
            MarkDirty(Dirty.Mesh);
            done?.Invoke();
        }, sprite => UIPrefabRenderManager.ReleaseSprite(sprite)).Forget();
    }

    /// <summary>Shows a picture from the content.</summary>
    /// <param name="reference">Its name. An empty one shows nothing.</param>
    /// <param name="done">The picture is there.</param>
    /// <param name="movesPivot">As <see cref="movePivot"/>, which must allow it.</param>
    public void Set(AssetReferenceSprite reference, Action? done = null, bool movesPivot = true)
    {
        image.Object.Active = false;
        _pictures.Show(this, Load(reference), sprite =>
        {
            Set(sprite, movesPivot);
            done?.Invoke();
        }).Forget();
    }

    /// <inheritdoc cref="Set(AssetReferenceSprite, Action, bool)"/>
    public void Set(Sprite? sprite, bool movesPivot = true)
    {
        _pictures.Cancel();
        _spriteScale = null;
        image.SetSprite(sprite, movesPivot && movePivot, keepPosition, MovePivotScale);
        // An image without a sprite is a white square.
        image.Object.Active = sprite != null;
    }

    /// <summary>Looks like another one, and lies over it.</summary>
    public void PlaceTo(EntityImage other)
    {
        UIPrefabRenderManager.AddUse(other.image.Sprite);
        Set(other.image.Sprite);
        Object.WorldPosition = other.Object.WorldPosition;
        image.Object.Scale = other.image.Object.Scale;
        image.Object.Position = other.image.Object.Position;
    }

    /// <summary>There is nothing to draw here, but this is when the rectangle has its size.</summary>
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
