namespace Engine;

/// <summary>Draws the UI below it. A canvas inside another one inherits space and scale, and redraws on its own when it changes.</summary>
/// <remarks>Models, sprites and particles may stand below a canvas too. They are drawn in tree order between the graphics, cut by the same masks, and cast no shadow.
/// A camera sees all of it or nothing, by the layer of the canvas.</remarks>
public sealed class Canvas : UIComponent
{
    Canvas? _above;
    int _aboveKnownAt = -1;
    CanvasView _view;

    public Canvas() => Own(Content);

    public CanvasSpace Space
    {
        get => Above?.Space ?? field;
        set
        {
            field = value;
            _view = default;
        }
    }

    /// <summary>The camera whose view it fills or, in the world, through which it is touched. Null: as the canvas above, else the main camera.</summary>
    public Camera? Camera { get; set; }

    /// <summary>Size for which sizes are written; the canvas scales to the window. Null: one unit is one pixel of the display's scale.</summary>
    public Vector2? ReferenceSize { get; set; }

    public ScaleMatch ScaleMatch { get; set; }

    /// <summary>0 scales by the window's width, 1 by its height, anything between by a mix.</summary>
    public float HeightWeight { get; set; }

    /// <summary>Pixels per unit. Keeps its last value while the window is minimised.</summary>
    public float ScaleFactor => Above?.ScaleFactor ?? _view.Scale;

    /// <summary>Null: as the canvas above.</summary>
    public SortingLayer? SortingLayer { get; set; }

    /// <summary>Null: as the canvas above, in tree order.</summary>
    public int? SortingOrder { get; set; }

    /// <summary>The ray on which a point of the screen meets what lies on this canvas.</summary>
    public Ray ScreenToRay(Vector2 point) => Viewer?.ScreenToRay(point) ?? new Ray(new(point, -1000), Vector3.UnitZ);

    /// <summary>What stands below it changed: its <see cref="CanvasContent"/> is filled anew before the next frame is drawn.</summary>
    internal void MarkContent() => NeedsFilling = true;

    internal bool NeedsFilling { get; set; } = true;

    internal CanvasContent Content { get; } = new();

    /// <summary>It is listed for drawing, not part of the canvas above.</summary>
    internal bool IsListed { get; set; }

    /// <summary>No canvas stands above it.</summary>
    internal bool IsOuter => Above == null;

    internal bool StandsAlone => IsOuter || SortingOrder != null || SortingLayer != null;

    internal SortingLayer LayerInUse => SortingLayer ?? Above?.LayerInUse ?? default;

    internal int OrderInUse => SortingOrder ?? Above?.OrderInUse ?? 0;

    /// <summary>Who looks at it. Null for a canvas on the screen.</summary>
    internal Camera? Viewer => Space == CanvasSpace.Screen ? null : Camera.Alive() ?? Above?.Viewer ?? AppHost.CurrentOrNone?.Graphics.MainCamera.Alive();

    Canvas? Above
    {
        get
        {
            if (_aboveKnownAt != UIRect.CanvasVersion)
            {
                _above = HasObject ? Object.Parent?.GetAbove<Canvas>(inactive: true) : null;
                _aboveKnownAt = UIRect.CanvasVersion;
            }
            return _above;
        }
    }

    /// <summary>Looks whether the window or the camera changed since the last frame.</summary>
    internal void Follow()
    {
        if (!IsOuter)
            return;
        var view = CanvasView.Of(this, _view);
        if (view == _view)
            return;
        bool onlyMoved = view with { Center = _view.Center, Rotation = _view.Rotation } == _view;
        _view = view;
        if (onlyMoved)
            view.Place(Object, Rect.Pivot);
        else
            Rect.Changed(Dirty.Layout | Dirty.Mesh);
    }

    /// <summary>Puts an outer canvas where its space wants it and gives its size in units.</summary>
    internal Vector2 PlaceOuter()
    {
        if (_view == default)
            _view = CanvasView.Of(this, _view);
        if (Space != CanvasSpace.World)
            return _view.Place(Object, Rect.Pivot);
        var size = Rect.FixedSize;
        float width = float.IsNaN(size.X) ? Rect.WidthNeeds().Preferred : size.X;
        return new(width, float.IsNaN(size.Y) ? Rect.HeightNeeds(width).Preferred : size.Y);
    }

    internal override void Enter()
    {
        UIRect.ForgetCanvases();
        AppHost.Current.Layout.Canvases.Add(this);
        base.Enter();
    }

    internal override void Leave()
    {
        base.Leave();
        AppHost.CurrentOrNone?.Layout.Canvases.Remove(this);
        UIRect.ForgetCanvases();
    }
}
