namespace Corvane.Gui;

/// <summary>A framed picture of a part of the land. It shows the current state and is deleted when the screen closes.</summary>
public sealed class LandPhoto : UIComponent
{
    /// <summary>The fraction of the picture that is visible while <see cref="PanProgress"/> is used.</summary>
    const float VisibleShare = .8f;

    readonly Picture _picture = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    (Vector3 Center, float Height, Func<Action>? Change)? _view;

    /// <summary>The part of the picture that fits into the frame. The picture itself has the aspect ratio of the window.</summary>
    RectF _framed;

    public LandPhoto(Vector2 size, float radius)
    {
        Rect.Size = size;
        With = [new ShapeImage { Shape = new PlateShape(Palette.White, radius), TakesPointers = false }, new Mask()];
        Children = [_picture];
    }

    /// <summary>Tints the picture, for example to darken it.</summary>
    public Color Color { set => _picture.Color = value; }

    /// <summary>Takes the picture. If the component is disabled, this happens when it is enabled.</summary>
    /// <param name="center">The point of the ground at the centre of the picture, in the world.</param>
    /// <param name="height">The height of the visible land, in world units.</param>
    /// <param name="change">Changes the world for the picture and returns an action that undoes this. Null changes nothing.</param>
    public void Take(Vector3 center, float height, Func<Action>? change = null)
    {
        _view = (center, height, change);
        // If the component is disabled, OnEnable takes the picture later.
        if (IsRunning)
            Take();
    }

    /// <summary>Zooms in and moves the visible part from one corner of the picture (0) to the opposite one (1). Null shows the whole picture.</summary>
    public float? PanProgress
    {
        private get;
        set
        {
            field = value;
            Frame();
        }
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Take();
    }

    protected override void OnDisable() => Release();

    void Take()
    {
        if (_view is not var (center, height, change) || Cameras.Instance is not { } cameras)
            return;
        Release();
        // The picture has the aspect ratio of the window, and the frame shows its centre.
        float share = Rect.Size.Y / Rect.Size.X * App.Window.Size.X / App.Window.Size.Y;
        _framed = share <= 1 ? new(0, (1 - share) / 2, 1, share) : new((1 - 1 / share) / 2, 0, 1 / share, 1);
        Frame();
        _picture.Texture = cameras.TakePhoto(center, height / MathF.Min(1, share) / 2, change);
    }

    void Frame()
    {
        if (PanProgress is not { } progress)
        {
            _picture.Part = _framed;
            return;
        }
        var (corner, size) = (_framed.Min + _framed.Size * ((1 - VisibleShare) * progress), _framed.Size * VisibleShare);
        _picture.Part = new(corner.X, corner.Y, size.X, size.Y);
    }

    void Release() => _picture.DisposeTexture();
}
