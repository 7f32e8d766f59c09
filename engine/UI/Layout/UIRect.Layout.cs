namespace Engine;

// Computes the size and position:
// 1. A change marks the rectangle as stale (outdated), and the layout groups above it whose content it affects.
// 2. The topmost of them is queued.
// 3. Before the next frame is drawn, the queue calls PlaceByAnchors of that rectangle, which also lays out its stale and resized children.
public sealed partial class UIRect
{
    /// <summary>The pivot's position without <see cref="Shift"/>, relative to the parent's pivot. <see cref="Position"/> is relative to the anchor.</summary>
    Vector2 _finalPosition;

    Vector2 _finalSize;
    Needs _needs = new();

    public float Width => _finalSize.X;
    public float Height => _finalSize.Y;

    /// <summary>The rectangle in UI units, relative to its own pivot.</summary>
    public RectF Local => new(-_pivot.X * _finalSize.X, -_pivot.Y * _finalSize.Y, _finalSize.X, _finalSize.Y);

    /// <summary>The size that was set. An axis that was never set is NaN.</summary>
    internal Vector2 FixedSize => _size;

    /// <summary>The rectangle of the parent object, or null if there is no parent or it isn't part of the UI.</summary>
    internal UIRect? Parent => Object.Parent is { HasRect: true } parent ? parent.Rect : null;

    /// <summary>The running layout group or scroll view that positions this rectangle's children, or null.</summary>
    internal IArranger? Arranger { get; set; }

    /// <summary>Whether this rectangle must be laid out again.</summary>
    internal bool IsStale { get; private set; } = true;

    internal bool IsQueued { get; set; }

    /// <summary>Runs all pending layout now, so that sizes and positions can be read. Does nothing if nothing has changed, or while the layout runs.</summary>
    public void LayoutNow() => AppHost.CurrentOrNone?.Layout.RunLayout();

    /// <summary>Marks everything that depends on the tree as outdated. Called when the ancestors or the children of the object have changed.</summary>
    internal void TreeChanged()
    {
        ForgetCanvases();
        Changed(Dirty.Layout | Dirty.Mesh);
    }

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
        if (OuterCanvas is { } canvas)
        {
            Settle(canvas.PlaceOuter());
            return;
        }
        var parent = Parent?.Local ?? default;
        var stretched = (_anchorMax - _anchorMin) * parent.Size;
        bool fitsWidth = FitsContent(_size.X, StretchesWidth, Arranger?.FitsWidth);
        float width = fitsWidth ? WidthNeeds().Preferred : Add(stretched.X, _size.X);
        bool fitsHeight = FitsContent(_size.Y, StretchesHeight, Arranger?.FitsHeight);
        float height = fitsHeight ? HeightNeeds(width).Preferred : Add(stretched.Y, _size.Y);
        _finalPosition = AnchorPoint(parent) + _position;
        Settle(Vector2.Max(new(width, height), new(MinWidth ?? 0, MinHeight ?? 0)));

        static bool FitsContent(float size, bool stretches, bool? fits) => fits == true || float.IsNaN(size) && !stretches;

        static float Add(float stretched, float size) => MathF.Max(0, float.IsNaN(size) ? stretched : stretched + size);
    }

    /// <summary>Moves the rectangle to an area in the parent's space. Called by layout groups and scroll views.</summary>
    internal void PlaceIn(RectF area)
    {
        SetFinalPosition(area.Min + _pivot * area.Size);
        Settle(area.Size);
    }

    /// <summary>Moves the object and updates <see cref="Position"/> to match. Called when code sets <see cref="SceneObject.Position"/>.</summary>
    internal void MoveTo(Vector3 position)
    {
        SetFinalPosition(position.AsVector2() - _shift);
        Object.PlaceAt(position);
        Transformed();
    }

    /// <summary>Marks the canvas as changed after the object was moved, rotated or scaled.</summary>
    internal void Transformed()
    {
        // If the canvas itself moves, its content moves with it and needn't be rebuilt.
        if (Canvas is { } canvas && canvas.Object != Object)
            canvas.MarkContent();
    }

    /// <summary>Returns the point to which the pivot is attached, relative to the parent's pivot.</summary>
    /// <param name="parent">The <see cref="Local"/> of the parent.</param>
    Vector2 AnchorPoint(RectF parent) => parent.Min + (_anchorMin + (_anchorMax - _anchorMin) * _pivot) * parent.Size;

    void SetFinalPosition(Vector2 position)
    {
        _finalPosition = position;
        _position = position - AnchorPoint(Parent?.Local ?? default);
    }

    void MarkLayout()
    {
        var rect = this;
        rect.MarkStale();
        // If a layout group positions this rectangle, the group's own rectangle must be laid out, too, and so on upwards.
        while (rect.Parent is { Arranger: { } arranger } parent && arranger.Arranges(rect))
        {
            rect = parent;
            rect.MarkStale();
        }
        if (!rect.IsQueued && rect.Object.IsLive)
            AppHost.Current.Layout.Add(rect);
    }

    void MarkStale()
    {
        IsStale = true;
        _needs.Forget();
    }

    /// <summary>Moves the object to its new position and, if the size is new or outdated, lays out the children.</summary>
    void Settle(Vector2 size)
    {
        PlaceObject();
        bool resized = size != _finalSize;
        if (!resized && !IsStale)
            return;
        _finalSize = size;
        IsStale = false;
        if (resized)
            MarkGraphics();
        Arranger?.Arrange(size);
        PlaceOtherChildren();
    }

    /// <summary>Lays out the children that no layout group or scroll view positions.</summary>
    void PlaceOtherChildren()
    {
        for (int i = 0; i < Object.ChildItems?.Count; i++)
            if (Object.ChildItems[i] is { Active: true, HasRect: true, Rect: var child } && Arranger?.Arranges(child) != true)
                child.PlaceByAnchors();
    }

    void PlaceObject()
    {
        if (OuterCanvas != null)
            return;
        var position = new Vector3(_finalPosition + _shift, Object.Position.Z);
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
}
