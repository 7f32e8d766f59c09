using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>A framed view of a piece of the land, as it lies there at the moment. It is gone when the screen closes.</summary>
public sealed class LandPhoto : UIComponent
{
    /// <summary>The share of the picture that is seen while the view glides over it.</summary>
    const float Closer = .8f;

    readonly Picture _picture = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    (Vector3 Center, float Height, Func<Action>? Change)? _view;

    /// <summary>What the frame shows of the photo, which is as wide as the window.</summary>
    RectF _framed;

    /// <param name="size">Of the frame.</param>
    /// <param name="radius">Of its corners.</param>
    public LandPhoto(Vector2 size, float radius)
    {
        Rect.Size = size;
        With = [new ShapeImage { Shape = new PlateShape(Palette.White, radius), TakesPointers = false }, new Mask()];
        Children = [_picture];
    }

    /// <summary>Darker for what sleeps.</summary>
    public Color Color { set => _picture.Color = value; }

    /// <param name="center">On the ground, in the world.</param>
    /// <param name="height">Of the land that the frame shows, in units of the world.</param>
    /// <param name="change">As in <see cref="Cameras.Capture"/>.</param>
    public void Take(Vector3 center, float height, Func<Action>? change = null)
    {
        _view = (center, height, change);
        // One that nobody gets to see isn't taken.
        if (IsRunning)
            Take();
    }

    /// <summary>Looks closer, and wanders from one corner of the photo to the other: 0 is its beginning, 1 its end.</summary>
    public float? Glide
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
        // Of a view as wide as the window the frame shows the middle.
        float share = Rect.Size.Y / Rect.Size.X * App.Window.Size.X / App.Window.Size.Y;
        _framed = share <= 1 ? new(0, (1 - share) / 2, 1, share) : new((1 - 1 / share) / 2, 0, 1 / share, 1);
        Frame();
        _picture.Texture = cameras.TakePhoto(center, height / MathF.Min(1, share) / 2, change);
    }

    void Frame()
    {
        if (Glide is not { } progress)
        {
            _picture.Part = _framed;
            return;
        }
        var (corner, size) = (_framed.Min + _framed.Size * ((1 - Closer) * progress), _framed.Size * Closer);
        _picture.Part = new(corner.X, corner.Y, size.X, size.Y);
    }

    void Release()
    {
        var old = _picture.Texture;
        _picture.Texture = null;
        old?.Dispose();
    }
}
