namespace Engine;

/// <summary>Draws all UI below it in the tree.</summary>
/// <remarks>A nested canvas has the <see cref="Space"/> and the scale of its parent canvas, but is rebuilt on its own when its content changes.
/// A canvas can also contain models, sprites and particles. They are drawn in tree order between the graphics, clipped by the same masks,
/// and cast no shadow. A camera draws a canvas completely or not at all, depending on the layer of the canvas's object.</remarks>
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

    /// <summary>The camera that finds clicks on the canvas. In <see cref="CanvasSpace.Camera"/>, only this camera shows the canvas.</summary>
    /// <remarks>If null, the canvas uses that of its parent canvas or, without one, the main camera. Not used in <see cref="CanvasSpace.Screen"/>.</remarks>
    public Camera? Camera { get; set; }

    /// <summary>The window size that the layout was designed for; the canvas scales it to the real one. If null, only the display's scale is used.</summary>
    public Vector2? ReferenceSize { get; set; }

    public ScaleMatch ScaleMatch { get; set; }

    /// <summary>Whether the window's width (0) or height (1) sets the scale. Other values mix both. Only for <see cref="Engine.ScaleMatch.Mixed"/>.</summary>
    public float HeightWeight { get; set; }

    /// <summary>Screen pixels per UI unit.</summary>
    public float ScaleFactor => Above?.ScaleFactor ?? _view.Scale;

    /// <summary>The sorting layer in which the canvas is drawn, or null to use that of the parent canvas.</summary>
    public SortingLayer? SortingLayer { get; set; }

    /// <summary>The drawing order within the sorting layer: higher values are on top. If null, that of the parent canvas is used.</summary>
    /// <remarks>If <see cref="SortingLayer"/> is null, too, the canvas is drawn as a part of its parent canvas.</remarks>
    public int? SortingOrder { get; set; }

    /// <summary>Converts a screen position, in pixels from the bottom left, to a ray that hits the canvas at that position.</summary>
    public Ray ScreenToRay(Vector2 point) => Viewer?.ScreenToRay(point) ?? new Ray(new(point, -1000), Vector3.UnitZ);

    /// <summary>Marks the canvas as changed. Its <see cref="CanvasContent"/> is rebuilt before the next frame is drawn.</summary>
    internal void MarkContent() => NeedsFilling = true;

    internal bool NeedsFilling { get; set; } = true;

    internal CanvasContent Content { get; } = new();

    /// <summary>Whether the canvas is in <see cref="Graphics.Canvases"/>, the list of canvases that aren't drawn as a part of their parent canvas.</summary>
    internal bool IsListed { get; set; }

    /// <summary>Whether the canvas has no parent canvas.</summary>
    internal bool IsOuter => Above == null;

    internal bool StandsAlone => IsOuter || SortingOrder != null || SortingLayer != null;

    internal SortingLayer LayerInUse => SortingLayer ?? Above?.LayerInUse ?? default;

    internal int OrderInUse => SortingOrder ?? Above?.OrderInUse ?? 0;

    /// <summary>The camera through which the canvas is seen, or null for a canvas on the screen.</summary>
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

    /// <summary>Adapts scale, size and position if the window or the camera has changed. Nested canvases follow their parent canvas.</summary>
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

    /// <summary>Positions this canvas as its <see cref="Space"/> requires, and returns its size in UI units. Only for the outermost canvases.</summary>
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
