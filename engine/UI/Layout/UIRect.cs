namespace Engine;

/// <summary>The rectangle of an object on a <see cref="Canvas"/>: where it asks to be, and where layout put it.</summary>
/// <remarks>Layout runs once before drawing, over changed branches only. Results are right after it, or after <see cref="LayoutNow"/>.</remarks>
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
        // An object that was placed before it became part of the UI keeps its place.
        _position = _placedAt = owner.Position.AsVector2();
    }

    public SceneObject Object { get; }

    /// <summary>Sets both anchor corners and the pivot.</summary>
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
            // Everything drawn here is placed relative to the pivot.
            Changed(Dirty.Layout | Dirty.Mesh);
            MarkGraphics();
        }
    }

    /// <summary>Pivot relative to the anchor. A parent's layout group sets it.</summary>
    public Vector2 Position
    {
        get => _position;
        set
        {
            if (_position == value)
                return;
            _position = value;
            // Nothing else depends on it, so it acts at once and without a layout.
            _placedAt = AnchorPoint(Parent?.Local ?? default) + value;
            PlaceObject();
        }
    }

    /// <summary>Width and height when the anchors meet; else what is added to the anchored span. Never set, or not a number in one axis: as much as the content needs.</summary>
    public Vector2 Size
    {
        get => new(OwnSize(_size.X, _anchorMin.X == _anchorMax.X, _result.X), OwnSize(_size.Y, _anchorMin.Y == _anchorMax.Y, _result.Y));
        set
        {
            // NaN never equals itself, so the bits are compared.
            if (Same(_size.X, value.X) && Same(_size.Y, value.Y))
                return;
            _size = value;
            Changed(Dirty.Layout);
        }
    }

    /// <summary>Distances from the anchored edges: another way to write position and size. On an axis where the anchors meet they only move the rectangle.</summary>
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

    /// <summary>Moves the finished result; layout never sees it. For animation of things that a group places.</summary>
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

    // What it asks of a layout group above; the smallest sizes hold everywhere. Null leaves it to the content.

    public float? MinWidth { get; set => Set(ref field, value); }
    public float? MinHeight { get; set => Set(ref field, value); }
    public float? PreferredWidth { get; set => Set(ref field, value); }
    public float? PreferredHeight { get; set => Set(ref field, value); }

    /// <summary>Share of the room that is left over.</summary>
    public float Grow { get; set => Set(ref field, value); }

    /// <summary>Takes the full size across a row or a column, also when its neighbours don't.</summary>
    public bool Stretches { get; set => Set(ref field, value); }

    public bool IgnoresLayout
    {
        get;
        set
        {
            if (field == value)
                return;
            // The group above has to know in both cases.
            Changed(Dirty.Layout);
            field = value;
            Changed(Dirty.Layout);
        }
    }

    // Results

    /// <summary>Relative to the pivot.</summary>
    public RectF Local => new(-_pivot.X * _result.X, -_pivot.Y * _result.Y, _result.X, _result.Y);

    public float Width => _result.X;
    public float Height => _result.Y;

    /// <summary>This rectangle in another one's space.</summary>
    public RectF In(UIRect other)
    {
        Vector2 min = new(float.PositiveInfinity), max = new(float.NegativeInfinity);
        foreach (var (x, y) in (ReadOnlySpan<(int, int)>)[(0, 0), (1, 0), (0, 1), (1, 1)])
        {
            var corner = other.Object.ToLocal(WorldAt(x, y)).AsVector2();
            min = Vector2.Min(min, corner);
            max = Vector2.Max(max, corner);
        }
        return RectF.FromCorners(min, max);
    }

    /// <summary>A point of the rectangle in the world: (0, 0) is its bottom left corner, (1, 1) its top right.</summary>
    public Vector3 WorldAt(float x, float y) => Object.ToWorld(new((new Vector2(x, y) - _pivot) * _result, 0));

    /// <summary>The same on the screen, in pixels.</summary>
    public Vector2 ScreenAt(float x, float y)
    {
        var world = WorldAt(x, y);
        return Canvas?.Viewer is { } camera ? camera.WorldToScreen(world).AsVector2() : world.AsVector2();
    }

    /// <summary>The point in this rectangle's space; false when the canvas is seen from its edge.</summary>
    public bool FromScreen(Vector2 screenPoint, out Vector2 local)
    {
        local = default;
        if (Canvas is not { } canvas)
            return false;
        ref readonly var toWorld = ref Object.LocalToWorld;
        if (canvas.Space == CanvasSpace.Screen && toWorld is { M12: 0, M13: 0, M21: 0, M23: 0, M11: not 0, M22: not 0 })
        {
            // The usual case: neither turned nor seen by a camera.
            local = (screenPoint - new Vector2(toWorld.M41, toWorld.M42)) / new Vector2(toWorld.M11, toWorld.M22);
            return true;
        }
        if (!Matrix4x4.Invert(toWorld, out var toLocal))
            return false;
        var ray = canvas.ScreenToRay(screenPoint);
        var from = Vector3.Transform(ray.Origin, toLocal);
        var way = Vector3.TransformNormal(ray.Direction, toLocal);
        if (MathF.Abs(way.Z) < 1e-6f * way.Length())
            return false;
        local = (from - way * (from.Z / way.Z)).AsVector2();
        return true;
    }

    public bool ContainsScreen(Vector2 screenPoint) => FromScreen(screenPoint, out var local) && Local.Contains(local);

    /// <summary>Brings the results of this rectangle and all below up to date. Free when they are.</summary>
    public void LayoutNow() => AppHost.CurrentOrNone?.Layout.RunLayout();

    // For the rest of the UI

    /// <summary>The nearest canvas, on this object or above.</summary>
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

    /// <summary>Differs after a canvas may have come, gone or moved in the tree, so that rectangles can remember theirs.</summary>
    internal static int CanvasVersion { get; private set; }

    internal static void ForgetCanvases() => CanvasVersion++;

    /// <summary>The size as it was set: not a number where it never was.</summary>
    internal Vector2 FixedSize => _size;

    /// <summary>Null at the top of a canvas and below objects that are no UI.</summary>
    internal UIRect? Parent => Object.Parent is { HasRect: true } parent ? parent.Rect : null;

    /// <summary>Places the children. Set while it runs.</summary>
    internal IArranger? Arranger { get; set; }

    /// <summary>Something here or below must be placed anew.</summary>
    internal bool IsStale { get; private set; } = true;

    internal bool IsQueued { get; set; }

    /// <summary>Marks what a change here makes wrong.</summary>
    internal void Changed(Dirty what)
    {
        if ((what & Dirty.Mesh) != 0)
            Canvas?.MarkContent();
        if ((what & Dirty.Layout) != 0)
            MarkLayout();
    }

    internal Room WidthNeeds() => _needs.Width(this);

    internal Room HeightNeeds(float width) => _needs.Height(this, width);

    /// <summary>The width that it really takes when a group gives it this one.</summary>
    internal float WidthWithin(float given) => Arranger is { FitsWidth: true } ? WidthNeeds().Preferred : given;

    internal float HeightWithin(float width, float given) => Arranger is { FitsHeight: true } ? HeightNeeds(width).Preferred : given;

    /// <summary>Sits by its anchors in the parent.</summary>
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

    /// <summary>A group gives it an area, in the parent's space.</summary>
    internal void PlaceIn(RectF area)
    {
        _placedAt = area.Min + _pivot * area.Size;
        _position = _placedAt - AnchorPoint(Parent?.Local ?? default);
        Settle(area.Size);
    }

    // What the object tells its rectangle

    /// <summary>A child came, went, moved among its siblings or was switched on or off.</summary>
    internal void ChildrenChanged()
    {
        ForgetCanvases();
        Changed(Dirty.Layout | Dirty.Mesh);
    }

    /// <summary>This object, or one above, got another parent.</summary>
    internal void Reparented()
    {
        ForgetCanvases();
        Changed(Dirty.Layout | Dirty.Mesh);
    }

    /// <summary>The object was turned or scaled.</summary>
    internal void Transformed()
    {
        // What a canvas shows lies in its own space and moves along.
        if (Canvas is { } canvas && canvas.Object != Object)
            canvas.MarkContent();
    }

    /// <summary>Somebody wrote <see cref="SceneObject.Position"/>. Answers through <see cref="SceneObject.PlaceAt"/>.</summary>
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
        // Whoever is placed or measured by its content goes with it; above that nothing changes.
        while (rect.Parent is { Arranger: { } arranger } parent && arranger.Places(rect))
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
            if (Object.ChildItems[i] is { Active: true, HasRect: true, Rect: var child } && Arranger?.Places(child) != true)
                child.PlaceByAnchors();
    }

    void PlaceObject()
    {
        if (Canvas is { IsOuter: true } canvas && canvas.Object == Object)
            return;
        var place = new Vector3(_placedAt + _shift, Object.Position.Z);
        if (place == Object.Position)
            return;
        Object.PlaceAt(place);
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
