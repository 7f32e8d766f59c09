namespace Engine;

/// <summary>The rectangle of an object on a <see cref="Canvas"/>: the settings for its layout, and the size and position that result from them.</summary>
/// <remarks>
/// This part contains the settings. The others compute the layout from them, and convert positions between the rectangle, the world and the screen.
/// The layout runs once per frame, before drawing, only for changed rectangles. To read results earlier, call <see cref="LayoutNow"/> first.
/// </remarks>
public sealed partial class UIRect
{
    Vector2 _anchorMin = new(.5f), _anchorMax = new(.5f), _pivot = new(.5f), _position, _shift;
    Vector2 _size = new(float.NaN);

    internal UIRect(SceneObject owner)
    {
        Object = owner;
        // If the object had a position before it became part of the UI, it keeps that position.
        _position = _finalPosition = owner.Position.AsVector2();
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
            _finalPosition = AnchorPoint(Parent?.Local ?? default) + value;
            PlaceObject();
        }
    }

    /// <summary>The width and height in UI units. An axis that is NaN, as by default, gets the length that the content needs.</summary>
    /// <remarks>On an axis where the anchors stretch the rectangle with its parent, this value is added to the stretched length.</remarks>
    public Vector2 Size
    {
        get => new(GetLength(_size.X, StretchesWidth, _finalSize.X), GetLength(_size.Y, StretchesHeight, _finalSize.Y));
        set
        {
            // Unlike ==, Equals is true for two NaNs.
            if (_size.X.Equals(value.X) && _size.Y.Equals(value.Y))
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
            Size = new(StretchesWidth ? -value.Width : _size.X, StretchesHeight ? -value.Height : _size.Y);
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

    // The sizes that the rectangle asks for in a layout group, in UI units. If one of them is null, Size is used instead.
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

    bool StretchesWidth => _anchorMin.X != _anchorMax.X;
    bool StretchesHeight => _anchorMin.Y != _anchorMax.Y;

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Changed(Dirty.Layout);
    }

    static float GetLength(float size, bool stretches, float final) => !float.IsNaN(size) ? size : stretches ? 0 : final;
}
