namespace Corvane.Gui;

/// <summary>A long horizontal list. Elements exist only for items that are visible or nearly so, and are reused during scrolling.</summary>
/// <typeparam name="TData">The data of one element.</typeparam>
/// <typeparam name="TView">The type of the elements.</typeparam>
public abstract class HorizontalScrollableList<TData, TView> : UIComponent where TView : UIComponent, IDataView<TData>
{
    readonly Panel _content = new();
    readonly List<ScrollItem> _items = [];
    readonly Queue<TView> _pool = [];
    IReadOnlyList<TData> _data = [];

    /// <summary>The range of items that have an element. The item at <see cref="_end"/> is no longer part of it.</summary>
    int _first, _end;

    protected HorizontalScrollableList()
    {
        scroll.Content = _content.Rect;
        scroll.OnAreaChanged = UpdateView;
        Children = [scroll.In(Anchor.Fill)];
    }

    public HorizontalScrollRectEx scroll { get; } = new();

    // Changes of the layout take effect when RecalculateSize or SetData is called.

    /// <summary>The gap between two columns, in UI units.</summary>
    public float spacing { get; set; } = 10;

    /// <summary>Elements are created when they are this close to the visible area, in UI units.</summary>
    public float offset { get; set; } = 100;

    /// <summary>Whether the list only scrolls if its elements don't fit into the view.</summary>
    public bool onlyScrollExceeding { get; set; }

    public int lineCount { get; set; } = 1;

    public float lineHeight { get; set; }
    public float lineSpacing { get; set; }

    /// <summary>Whether each column is filled from the top. Otherwise it is filled from the bottom.</summary>
    public bool linesFromTop { get; set; }

    /// <summary>Returns all existing elements from left to right, including those just outside the view.</summary>
    public IEnumerable<TView> GetVisibleViews() => GetVisibleViewIndex().Select(card => card.View);

    /// <summary>Returns all existing elements from left to right, with the indices of their items.</summary>
    public IEnumerable<(TView View, int Index)> GetVisibleViewIndex()
    {
        for (int i = _first; i < _end; i++)
            yield return (_items[i].View!, i);
    }

    /// <summary>Shows other items. The scroll position stays the same.</summary>
    public void SetData(IReadOnlyList<TData> data)
    {
        _data = data;
        RecalculateSize();
        UpdateView();
        HidePooled();
    }

    public void Clear()
    {
        ReleaseAll();
        HidePooled();
    }

    /// <inheritdoc cref="HorizontalScrollRectEx.StopDrag"/>
    public void StopDrag() => scroll.StopDrag();

    /// <summary>Returns the element at the position of a pointer event, or null if there is none.</summary>
    /// <param name="precise">True looks for the element under the pointer. False looks for an element in the column where the press began.</param>
    public TView? GetDragView(PointerEvent e, bool precise, out int index)
    {
        for (index = _first; index < _end; index++)
        {
            var item = _items[index];
            bool isMeant = precise
                ? item.View!.Rect.ContainsScreen(e.Position)
                : scroll.pressPoint.X > item.X && scroll.pressPoint.X < item.X + item.Width;
            if (isMeant)
                return item.View;
        }
        index = -1;
        return null;
    }

    /// <summary>Calculates the positions of all items and the width of the content. Call <see cref="UpdateView"/> afterwards.</summary>
    public void RecalculateSize()
    {
        ReleaseAll();
        float line = lineHeight + lineSpacing, bottom = linesFromTop ? line * (lineCount - 1) : 0;
        float x = 0;
        for (int i = 0; i < _data.Count; i++)
        {
            int row = i % lineCount;
            float width = GetWidth(_data[i]);
            _items.Add(new() { X = x, Y = linesFromTop ? bottom - row * line : row * line, Width = width });
            // All items of a column should have the same width. If not, the last one decides where the next column begins.
            if (row == lineCount - 1 || i == _data.Count - 1)
                x += width + spacing;
        }
        scroll.SetSize(MathF.Max(0, x - spacing));
    }

    /// <summary>Creates and removes elements so that they match the visible area.</summary>
    public void UpdateView()
    {
        scroll.Horizontal = !onlyScrollExceeding || scroll.ExceedsView;
        var (min, max) = scroll.GetArea();
        bool IsVisible(int index) => _items[index].X < max + offset && _items[index].X + _items[index].Width > min - offset;

        int first = _first, end = _end;
        // First removes the elements that have left the view at either end.
        while (_end > _first && !IsVisible(_first))
            Release(_first++);
        while (_end > _first && !IsVisible(_end - 1))
            Release(--_end);
        // If none is left, the list has jumped to another position. Begins there with the first visible item.
        if (_first == _end)
        {
            for (_first = 0; _first < _items.Count && !IsVisible(_first);)
                _first++;
            _end = _first;
        }
        // Then adds elements at both ends.
        while (_first > 0 && IsVisible(_first - 1))
            Show(--_first, isLast: false);
        while (_end < _items.Count && IsVisible(_end))
            Show(_end++, isLast: true);
        if ((first, end) != (_first, _end))
            HidePooled();
    }

    protected abstract float GetWidth(TData item);

    protected abstract TView Instantiate();

    protected override void OnCreate() => UpdateView();

    void Show(int index, bool isLast)
    {
        var item = _items[index];
        var card = item.View = _pool.Count > 0 ? _pool.Dequeue() : Add(Instantiate());
        card.Rect.Size = card.Rect.Size with { X = item.Width };
        card.Rect.Position = new(item.X, lineCount > 1 ? item.Y : card.Rect.Position.Y);
        // Elements are drawn over those to the left of them.
        card.Object.SiblingIndex = isLast ? -1 : 0;
        card.Object.Active = true;
        card.SetData(_data[index]);
    }

    TView Add(TView card)
    {
        card.Rect.Anchor = lineCount > 1 ? Anchor.BottomLeft : Anchor.Left;
        return _content.Object.AddChild(card);
    }

    /// <summary>Returns all elements to the pool, in order. If the same items are shown again, they usually get the same elements.</summary>
    void ReleaseAll()
    {
        while (_first < _end)
            Release(_first++);
        _items.Clear();
        _first = _end = 0;
    }

    /// <summary>Returns an element to the pool. The element stays active, because it is usually reused immediately.</summary>
    void Release(int index)
    {
        _pool.Enqueue(_items[index].View!);
        _items[index].View = null;
    }

    void HidePooled()
    {
        foreach (var card in _pool)
            card.Object.Active = false;
    }

    sealed class ScrollItem
    {
        public required float X { get; init; }
        public required float Y { get; init; }
        public required float Width { get; init; }

        /// <summary>The item's element, or null while the item is out of view.</summary>
        public TView? View { get; set; }
    }
}
