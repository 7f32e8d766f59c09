namespace Corvane.Gui;

/// <summary>A framed picture of a part of the land. It is taken again whenever the component is enabled, so it shows the current state.</summary>
public sealed class LandPhoto : UIComponent
{
    /// <summary>The fraction of the framed part that is visible while <see cref="PanProgress"/> is used.</summary>
    const float VisibleShare = .8f;

    readonly Picture _picture = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    /// <summary>The arguments of <see cref="Take"/>. Null until it is called.</summary>
    (Vector3 Center, float Height, Func<Action>? Change)? _subject;

    /// <summary>The size of the part that fits into the frame, as a fraction of the picture. This part is in the middle of the picture.</summary>
    Vector2 _framed;

    /// <param name="radius">The radius of the frame's corners, in UI units.</param>
    public LandPhoto(Vector2 size, float radius)
    {
        Rect.Size = size;
        With = [new ShapeImage { Shape = new PlateShape(Palette.White, radius), TakesPointers = false }, new Mask()];
        Children = [_picture];
    }

    public Color Color { set => _picture.Color = value; }

    /// <summary>Zooms in and moves the visible part from one corner of the picture (0) to the opposite one (1). Null shows the whole picture.</summary>
    public float? PanProgress
    {
        private get;
        set
        {
            field = value;
            ShowPart();
        }
    }

    /// <summary>Takes the picture. If the component is disabled, this happens when it is enabled.</summary>
    /// <param name="center">The point of the ground at the centre of the picture, in the world.</param>
    /// <param name="height">The height of the visible land, in world units.</param>
    /// <param name="change">Changes the world for the picture and returns an action that undoes this. Null changes nothing.</param>
    public void Take(Vector3 center, float height, Func<Action>? change = null)
    {
        _subject = (center, height, change);
        if (IsRunning)
            TakeNow();
    }

    protected override void OnEnable() => TakeNow();

    protected override void OnDisable() => _picture.DisposeTexture();

    void TakeNow()
    {
        if (_subject is not var (center, height, change) || Cameras.Instance is not { } cameras)
            return;
        _picture.DisposeTexture();
        // Pictures have the shape of the window. A narrower frame cuts off their sides, and a wider one their top and bottom.
        float frameRatio = Rect.Size.X / Rect.Size.Y, pictureRatio = App.Window.Size.X / App.Window.Size.Y;
        _framed = Vector2.Min(Vector2.One, new(frameRatio / pictureRatio, pictureRatio / frameRatio));
        ShowPart();
        float pictureHeight = height / _framed.Y;
        _picture.Texture = cameras.TakePhoto(center, size: pictureHeight / 2, change);
    }

    void ShowPart()
    {
        var size = PanProgress == null ? _framed : _framed * VisibleShare;
        var corner = (Vector2.One - _framed) / 2 + (_framed - size) * (PanProgress ?? 0);
        _picture.Part = new(corner.X, corner.Y, size.X, size.Y);
    }
}
