namespace Engine;

/// <summary>The rectangle of an object on a <see cref="Canvas"/>: the settings for its layout, and the size and position that result from them.</summary>
/// <remarks>The layout runs once per frame, before drawing, only for changed rectangles. To read results earlier, call <see cref="LayoutNow"/> first.</remarks>
public sealed class UIRect
{
    Vector2 _anchorMin = new(.5f), _anchorMax = new(.5f), _pivot = new(.5f), _position, _shift;
    Vector2 _size = new(float.NaN);
    Vector2 _result, _placedAt;
    Canvas? _canvas;
    int _canvasKnownAt = -1;
    Needs _needs = new();

    internal UIRect(SceneObject owner)
    {
        Object = owner;
        // If the object had a position before it became part of the UI, it keeps that position.
        _position = _placedAt = owner.Position.AsVector2();
    }

    public SceneObject Object { get; }

    /// <summary>Both anchor points and the pivot in one value.</summary>
    public Anchor Anchor
    {
        get => new(_anchorMin, _anchorMax, _pivot);
        set
        {
            AnchorMin = value.Min;
            AnchorMax = value.Max;
            Pivot = value.Pivot;
        }
    }

    public Vector2 AnchorMin { get => _anchorMin; set => Set(ref _anchorMin, value); }
    public Vector2 AnchorMax { get => _anchorMax; set => Set(ref _anchorMax, value); }

    public Vector2 Pivot
    {
        get => _pivot;
        set
        {
            if (_pivot == value)
                return;
            _pivot = value;
            // The triangles of the object's graphics are relative to the pivot, so they must be rebuilt when it changes.
            Changed(Dirty.Layout | Dirty.Mesh);
            MarkGraphics();
        }
    }

    /// <summary>The position of the pivot relative to the anchor, in UI units. If the parent has a layout group, the group sets it.</summary>
    public Vector2 Position
    {
        get => _position;
        set
        {
            if (_position == value)
                return;
            _position = value;
            // Other rectangles don't depend on the position, so the object can move immediately, without a new layout.
            _placedAt = AnchorPoint(Parent?.Local ?? default) + value;
            PlaceObject();
        }
    }

    /// <summary>The width and height in UI units. An axis that is NaN, as by default, gets the length that the content needs.</summary>
    /// <remarks>On an axis where the anchors stretch the rectangle with its parent, this value is added to the stretched length.</remarks>
    public Vector2 Size
    {
        get => new(OwnSize(_size.X, _anchorMin.X == _anchorMax.X, _result.X), OwnSize(_size.Y, _anchorMin.Y == _anchorMax.Y, _result.Y));
        set
        {
            // Not with ==, which is false for two NaNs.
            if (Same(_size.X, value.X) && Same(_size.Y, value.Y))
                return;
            _size = value;
            Changed(Dirty.Layout);
        }
    }

    /// <summary>The distances from the parent's edges to which the rectangle is anchored. They set <see cref="Position"/> and <see cref="Size"/>.</summary>
    /// <remarks>On an axis where the anchors don't stretch the rectangle, its size stays and the margins only move it.</remarks>
    public Edges Margins
    {
        get
        {
            var min = _position - Size * _pivot;
            var max = min + Size;
            return new(min.X, -max.Y, -max.X, min.Y);
        }
        set
        {
            var size = _size;
            if (_anchorMin.X != _anchorMax.X)
                size.X = -value.Width;
            if (_anchorMin.Y != _anchorMax.Y)
                size.Y = -value.Height;
            Size = size;
            Position = new(value.Left * (1 - _pivot.X) - value.Right * _pivot.X, value.Bottom * (1 - _pivot.Y) - value.Top * _pivot.Y);
        }
    }

    /// <summary>An offset that moves the rectangle without affecting the layout. Use it to animate objects that a layout group positions.</summary>
    public Vector2 Shift
    {
        get => _shift;
        set
        {
            if (_shift == value)
                return;
            _shift = value;
            PlaceObject();
        }
    }

    // The sizes that the rectangle asks for in a layout group, in UI units. They take precedence over Size.
    // Outside a layout group, Size takes precedence over the preferred sizes.

    public float? MinWidth { get; set => Set(ref field, value); }
    public float? MinHeight { get; set => Set(ref field, value); }
    public float? PreferredWidth { get; set => Set(ref field, value); }
    public float? PreferredHeight { get; set => Set(ref field, value); }

    /// <summary>The share of a row's or column's unused space that this rectangle gets, in proportion to the values of its siblings. 0 gets nothing.</summary>
    public float Grow { get; set => Set(ref field, value); }

    /// <summary>Whether the rectangle gets the full height of its row, or the full width of its column, even if its siblings don't.</summary>
    public bool Stretches { get; set => Set(ref field, value); }

    public bool IgnoresLayout
    {
        get;
        set
        {
            if (field == value)
                return;
            // Marked both before and after the change, because the parent's layout group ignores this rectangle while the value is true.
            Changed(Dirty.Layout);
            field = value;
            Changed(Dirty.Layout);
        }
    }

    // Results of the layout

    /// <summary>The rectangle in UI units, relative to its own pivot.</summary>
    public RectF Local => new(-_pivot.X * _result.X, -_pivot.Y * _result.Y, _result.X, _result.Y);

    public float Width => _result.X;
    public float Height => _result.Y;

    /// <summary>Returns the area that this rectangle covers, relative to the pivot of another rectangle.</summary>
    public RectF In(UIRect other)
    {
        return RectF.Around([Convert(0, 0), Convert(1, 0), Convert(0, 1), Convert(1, 1)]);

        Vector2 Convert(float x, float y) => other.Object.ToLocal(WorldAt(x, y)).AsVector2();
    }

    /// <summary>Returns the world position of a point in the rectangle: (0, 0) is its bottom left corner, (1, 1) its top right corner.</summary>
    public Vector3 WorldAt(float x, float y) => Object.ToWorld(new((new Vector2(x, y) - _pivot) * _result, 0));

    /// <summary>Returns the screen position in pixels of a point in the rectangle: (0, 0) is its bottom left corner, (1, 1) its top right corner.</summary>
    public Vector2 ScreenAt(float x, float y)
    {
        var world = WorldAt(x, y);
        return Canvas?.Viewer is { } camera ? camera.WorldToScreen(world).AsVector2() : world.AsVector2();
    }

    /// <summary>Converts a screen position to a position relative to the pivot. Returns false without a canvas, or if the camera sees it edge-on.</summary>
    public bool FromScreen(Vector2 screenPoint, out Vector2 local)
    {
        local = default;
        if (Canvas is not { } canvas)
            return false;
        ref readonly var toWorld = ref Object.LocalToWorld;
        if (canvas.Space == CanvasSpace.Screen && toWorld is { M12: 0, M13: 0, M21: 0, M23: 0, M11: not 0, M22: not 0 })
        {
            // The usual case: no rotation and no camera.
            local = (screenPoint - new Vector2(toWorld.M41, toWorld.M42)) / new Vector2(toWorld.M11, toWorld.M22);
            return true;
        }
        if (!Matrix4x4.Invert(toWorld, out var toLocal))
            return false;
        var ray = canvas.ScreenToRay(screenPoint);
        var from = Vector3.Transform(ray.Origin, toLocal);
        var direction = Vector3.TransformNormal(ray.Direction, toLocal);
        if (MathF.Abs(direction.Z) < 1e-6f * direction.Length())
            return false;
        local = (from - direction * (from.Z / direction.Z)).AsVector2();
        return true;
    }

    /// <summary>Converts a screen position to a position relative to the pivot. Returns (0, 0) if that isn't possible.</summary>
    public Vector2 FromScreen(Vector2 screenPoint) => FromScreen(screenPoint, out var local) ? local : default;

    public bool ContainsScreen(Vector2 screenPoint) => FromScreen(screenPoint, out var local) && Local.Contains(local);

    /// <summary>Runs all pending layout now, so that sizes and positions can be read. Costs nothing if nothing has changed.</summary>
    public void LayoutNow() => AppHost.CurrentOrNone?.Layout.RunLayout();

    // Used by other parts of the UI

    /// <summary>The nearest canvas on this object or an ancestor, or null.</summary>
    internal Canvas? Canvas
    {
        get
        {
            if (_canvasKnownAt != CanvasVersion)
            {
                _canvas = Object.GetAbove<Canvas>(inactive: true);
                _canvasKnownAt = CanvasVersion;
            }
            return _canvas;
        }
    }

    /// <summary>A number that changes when a canvas may have been added, removed or moved in the tree. Until then, rectangles can cache their canvas.</summary>
    internal static int CanvasVersion { get; private set; }

    internal static void ForgetCanvases() => CanvasVersion++;

    /// <summary>The size that was set. An axis that was never set is NaN.</summary>
    internal Vector2 FixedSize => _size;

    /// <summary>The rectangle of the parent object, or null if there is no parent or it isn't part of the UI.</summary>
    internal UIRect? Parent => Object.Parent is { HasRect: true } parent ? parent.Rect : null;

    /// <summary>The running layout group or scroll view that positions this rectangle's children, or null.</summary>
    internal IArranger? Arranger { get; set; }

    /// <summary>Whether this rectangle must be laid out again.</summary>
    internal bool IsStale { get; private set; } = true;

    internal bool IsQueued { get; set; }

    /// <summary>Marks what must be rebuilt after this rectangle has changed.</summary>
    internal void Changed(Dirty what)
    {
        if ((what & Dirty.Mesh) != 0)
            Canvas?.MarkContent();
        if ((what & Dirty.Layout) != 0)
            MarkLayout();
    }

    internal NeededLength WidthNeeds() => _needs.Width(this);

    internal NeededLength HeightNeeds(float width) => _needs.Height(this, width);

    /// <summary>Returns the rectangle's width if a layout group gives it <paramref name="given"/>. If it fits its content, it keeps its own width.</summary>
    internal float WidthWithin(float given) => Arranger is { FitsWidth: true } ? WidthNeeds().Preferred : given;

    internal float HeightWithin(float width, float given) => Arranger is { FitsHeight: true } ? HeightNeeds(width).Preferred : given;

    /// <summary>Computes the size and position from the anchors, for rectangles that no layout group positions.</summary>
    internal void PlaceByAnchors()
    {
        if (Canvas is { IsOuter: true } canvas && canvas.Object == Object)
        {
            Settle(canvas.PlaceOuter());
            return;
        }
        var parent = Parent?.Local ?? default;
        var span = (_anchorMax - _anchorMin) * parent.Size;
        float width = Arranger is { FitsWidth: true } || float.IsNaN(_size.X) && _anchorMin.X == _anchorMax.X
            ? WidthNeeds().Preferred
            : MathF.Max(0, span.X + Known(_size.X));
        float height = Arranger is { FitsHeight: true } || float.IsNaN(_size.Y) && _anchorMin.Y == _anchorMax.Y
            ? HeightNeeds(width).Preferred
            : MathF.Max(0, span.Y + Known(_size.Y));
        _placedAt = AnchorPoint(parent) + _position;
        Settle(Vector2.Max(new(width, height), new(MinWidth ?? 0, MinHeight ?? 0)));
    }

    /// <summary>Moves the rectangle to an area in the parent's space. Called by layout groups and scroll views.</summary>
    internal void PlaceIn(RectF area)
    {
        _placedAt = area.Min + _pivot * area.Size;
        _position = _placedAt - AnchorPoint(Parent?.Local ?? default);
        Settle(area.Size);
    }

    // Called by the object

    /// <summary>Marks the layout as outdated after a child was added, removed, reordered, activated or deactivated.</summary>
    internal void ChildrenChanged()
    {
        ForgetCanvases();
        Changed(Dirty.Layout | Dirty.Mesh);
    }

    /// <summary>Marks the layout as outdated after this object or an ancestor got another parent.</summary>
    internal void Reparented()
    {
        ForgetCanvases();
        Changed(Dirty.Layout | Dirty.Mesh);
    }

    /// <summary>Marks the canvas as changed after the object was moved, rotated or scaled.</summary>
    internal void Transformed()
    {
        // If the canvas itself moves, its content moves with it and needn't be rebuilt.
        if (Canvas is { } canvas && canvas.Object != Object)
            canvas.MarkContent();
    }

    /// <summary>Moves the object and updates <see cref="Position"/> to match. Called when code sets <see cref="SceneObject.Position"/>.</summary>
    internal void MoveTo(Vector3 position)
    {
        _placedAt = position.AsVector2() - _shift;
        _position = _placedAt - AnchorPoint(Parent?.Local ?? default);
        Object.PlaceAt(position);
        Transformed();
    }

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Changed(Dirty.Layout);
    }

    void MarkLayout()
    {
        var rect = this;
        rect.Forget();
        // If a layout group positions this rectangle, the group's own rectangle must be laid out, too, and so on upwards.
        while (rect.Parent is { Arranger: { } arranger } parent && arranger.Arranges(rect))
        {
            rect = parent;
            rect.Forget();
        }
        if (!rect.IsQueued && rect.Object.IsLive)
            AppHost.Current.Layout.Add(rect);
    }

    void Forget()
    {
        IsStale = true;
        _needs.Forget();
    }

    void Settle(Vector2 size)
    {
        PlaceObject();
        bool resized = size != _result;
        if (!resized && !IsStale)
            return;
        _result = size;
        IsStale = false;
        if (resized)
            MarkGraphics();
        Arranger?.Arrange(size);
        for (int i = 0; i < Object.ChildItems?.Count; i++)
            if (Object.ChildItems[i] is { Active: true, HasRect: true, Rect: var child } && Arranger?.Arranges(child) != true)
                child.PlaceByAnchors();
    }

    void PlaceObject()
    {
        if (Canvas is { IsOuter: true } canvas && canvas.Object == Object)
            return;
        var position = new Vector3(_placedAt + _shift, Object.Position.Z);
        if (position == Object.Position)
            return;
        Object.PlaceAt(position);
        Transformed();
    }

    void MarkGraphics()
    {
        for (int i = 0; i < Object.ComponentItems.Count; i++)
            if (Object.ComponentItems[i] is Graphic graphic)
                graphic.MarkDirty(Dirty.Mesh);
    }

    Vector2 AnchorPoint(RectF parent) => parent.Min + (_anchorMin + (_anchorMax - _anchorMin) * _pivot) * parent.Size;

    static float OwnSize(float size, bool anchorsMeet, float result) => !float.IsNaN(size) ? size : anchorsMeet ? result : 0;

    static float Known(float size) => float.IsNaN(size) ? 0 : size;

    static bool Same(float a, float b) => a == b || float.IsNaN(a) && float.IsNaN(b);
}
