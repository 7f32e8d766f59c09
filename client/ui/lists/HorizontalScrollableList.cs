namespace Corvane.Gui;

/// <summary>A long horizontal list. Elements exist only for items that are visible or nearly so, and are reused during scrolling.</summary>
public abstract class HorizontalScrollableList<TData, TView> : UIComponent where TView : UIComponent, IDataView<TData>
{
    readonly Panel _content = new();
    readonly List<ScrollItem> _items = [];

    /// <summary>Hidden elements, for items that will become visible.</summary>
    readonly Queue<TView> _pool = [];
    IReadOnlyList<TData> _data = [];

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

    /// <summary>The number of items in each column. If there are several, the list also needs the height of a line and the gap between two lines.</summary>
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
        for (int i = 0; i < _items.Count; i++)
            if (_items[i].View is { } card)
                yield return (card, i);
    }

    /// <summary>Shows other items. The scroll position stays the same.</summary>
    public void SetData(IReadOnlyList<TData> data)
    {
        _data = data;
        RecalculateSize();
    }

    public void Clear() => SetData([]);

    /// <inheritdoc cref="HorizontalScrollRectEx.StopDrag"/>
    public void StopDrag() => scroll.StopDrag();

    /// <summary>Returns the element at the position of a pointer event, or null if there is none.</summary>
    /// <param name="precise">True looks for the element under the pointer. False looks for an element in the column where the press began.</param>
    /// <param name="index">The index of the element's item, or -1.</param>
    public TView? GetDragView(PointerEvent e, bool precise, out int index)
    {
        float pressed = scroll.pressPoint.X;
        index = _items.FindIndex(item => item.View is { } card
            && (precise ? card.Rect.ContainsScreen(e.Position) : pressed > item.X && pressed < item.X + item.Width));
        return index < 0 ? null : _items[index].View;
    }

    /// <summary>Calculates the positions of all items and the width of the content, and shows all elements again.</summary>
    public void RecalculateSize()
    {
        // In order, so that the same items usually get the same elements again.
        foreach (var item in _items)
            Release(item);
        _items.Clear();
        float x = 0;
        for (int i = 0; i < _data.Count; i++)
        {
            int line = i % lineCount;
            int fromBottom = linesFromTop ? lineCount - 1 - line : line;
            var item = new ScrollItem { Data = _data[i], X = x, Y = fromBottom * (lineHeight + lineSpacing), Width = GetWidth(_data[i]) };
            _items.Add(item);
            // All items of a column should have the same width. If not, the last one decides where the next column begins.
            if (line == lineCount - 1)
                x += item.Width + spacing;
        }
        scroll.SetSize(_items is [.., var last] ? last.X + last.Width : 0);
        UpdateView();
    }

    /// <summary>Creates and removes elements so that they match the visible area.</summary>
    public void UpdateView()
    {
        scroll.Horizontal = !onlyScrollExceeding || scroll.ExceedsView;
        var (min, max) = scroll.GetArea();
        bool IsVisible(ScrollItem item) => item.X < max + offset && item.X + item.Width > min - offset;

        // Elements that have left the view are released first, so that other items can use them.
        foreach (var item in _items)
            if (!IsVisible(item))
                Release(item);
        int shown = 0;
        foreach (var item in _items)
            if (IsVisible(item))
            {
                item.View ??= Show(item);
                // Elements are drawn over those to the left of them.
                item.View.Object.SiblingIndex = shown++;
            }
        foreach (var card in _pool)
            card.Object.Active = false;
    }

    protected abstract float GetWidth(TData item);

    protected abstract TView Instantiate();

    protected override void OnCreate() => UpdateView();

    /// <summary>Shows an item in an element from the pool, or in a new one if the pool is empty.</summary>
    TView Show(ScrollItem item)
    {
        var card = _pool.Count > 0 ? _pool.Dequeue() : _content.Object.AddChild(Instantiate());
        card.Rect.Anchor = lineCount > 1 ? Anchor.BottomLeft : Anchor.Left;
        card.Rect.Size = card.Rect.Size with { X = item.Width };
        card.Rect.Position = new(item.X, lineCount > 1 ? item.Y : card.Rect.Position.Y);
        card.Object.Active = true;
        card.SetData(item.Data);
        return card;
    }

    /// <summary>Returns the item's element to the pool, if it has one. <see cref="UpdateView"/> then reuses or hides the element.</summary>
    void Release(ScrollItem item)
    {
        if (item.View is not { } card)
            return;
        _pool.Enqueue(card);
        item.View = null;
    }

    /// <summary>An item with its position, in UI units from the bottom left corner of the content.</summary>
    sealed class ScrollItem
    {
        public required TData Data { get; init; }
        public required float X { get; init; }
        public required float Y { get; init; }
        public required float Width { get; init; }

        /// <summary>The item's element, or null while the item is out of view.</summary>
        public TView? View { get; set; }
    }
}
