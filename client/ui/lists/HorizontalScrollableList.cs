namespace Corvane.Gui;

/// <summary>A long row of cards that scrolls sideways. Only those in view, and a few beside, have an object; it moves on to the next item when the first is out of sight.</summary>
/// <typeparam name="TData">What a card shows.</typeparam>
/// <typeparam name="TView">The card.</typeparam>
public abstract class HorizontalScrollableList<TData, TView> : UIComponent where TView : UIComponent, IDataView<TData>
{
    readonly Panel _content = new();
    readonly List<ScrollItem> _items = [];
    readonly Queue<TView> _pool = [];
    IReadOnlyList<TData> _data = [];

    /// <summary>The items that have a card: from the first one up to, and without, the end.</summary>
    int _first, _end;

    protected HorizontalScrollableList()
    {
        scroll.Content = _content.Rect;
        scroll.Rect.Anchor = Anchor.Fill;
        scroll.Rect.Margins = 0;
        scroll.OnAreaChanged = UpdateView;
        Children = [scroll];
    }

    public HorizontalScrollRectEx scroll { get; } = new();

    /// <summary>Between one column and the next.</summary>
    public float spacing { get; set; } = 10;

    /// <summary>Cards so far out of sight are there already.</summary>
    public float offset { get; set; } = 100;

    /// <summary>A list that fits its place stands still.</summary>
    public bool onlyScrollExceeding { get; set; }

    /// <summary>How many items stand above each other.</summary>
    public int lineCount { get; set; } = 1;

    public float lineHeight { get; set; }
    public float lineSpacing { get; set; }

    /// <summary>Whether columns are filled from the top.</summary>
    public bool linesFromTop { get; set; }

    /// <summary>The cards there are, from the left.</summary>
    public IEnumerable<TView> GetVisibleViews() => GetVisibleViewIndex().Select(card => card.View);

    /// <summary>The same with the places of their items.</summary>
    public IEnumerable<(TView View, int Index)> GetVisibleViewIndex()
    {
        for (int i = _first; i < _end; i++)
            yield return (_items[i].View!, i);
    }

    /// <summary>Shows other items. It stays where it was scrolled to.</summary>
    public void SetData(IReadOnlyList<TData> data)
    {
        ReleaseAll();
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

    /// <summary>The card that a pointer means.</summary>
    /// <param name="e">The pointer.</param>
    /// <param name="precise">Where it is now, inside the card; otherwise whose column it has pressed.</param>
    /// <param name="index">The item's place, or -1.</param>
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

    /// <summary>Gives all items their places.</summary>
    public void RecalculateSize()
    {
        _items.Clear();
        float line = lineHeight + lineSpacing, bottom = linesFromTop ? line * (lineCount - 1) : 0;
        float x = 0;
        for (int i = 0; i < _data.Count; i++)
        {
            int row = i % lineCount;
            float width = GetWidth(_data[i]);
            _items.Add(new() { X = x, Y = linesFromTop ? bottom - row * line : row * line, Width = width });
            // The last item of a column says how wide that is.
            if (row == lineCount - 1 || i == _data.Count - 1)
                x += width + spacing;
        }
        scroll.SetSize(MathF.Max(0, x - spacing));
    }

    /// <summary>Brings the cards in line with what is in view.</summary>
    public void UpdateView()
    {
        scroll.Horizontal = !onlyScrollExceeding || scroll.ExceedsView;
        var (min, max) = scroll.GetArea();
        bool IsVisible(int index) => _items[index].X < max + offset && _items[index].X + _items[index].Width > min - offset;

        int first = _first, end = _end;
        while (_end > _first && !IsVisible(_first))
            Release(_first++);
        while (_end > _first && !IsVisible(_end - 1))
            Release(--_end);
        if (_first == _end)
        {
            for (_first = 0; _first < _items.Count && !IsVisible(_first);)
                _first++;
            _end = _first;
        }
        while (_first > 0 && IsVisible(_first - 1))
            Show(--_first, isLast: false);
        while (_end < _items.Count && IsVisible(_end))
            Show(_end++, isLast: true);
        if ((first, end) != (_first, _end))
            HidePooled();
    }

    /// <summary>How wide the item's card is.</summary>
    protected abstract float GetWidth(TData item);

    /// <summary>Makes a card.</summary>
    protected abstract TView Instantiate();

    protected override void OnCreate() => UpdateView();

    void Show(int index, bool isLast)
    {
        var item = _items[index];
        var card = item.View = _pool.Count > 0 ? _pool.Dequeue() : Add(Instantiate());
        card.Rect.Size = card.Rect.Size with { X = item.Width };
        card.Rect.Position = new(item.X, lineCount > 1 ? item.Y : card.Rect.Position.Y);
        // Those further right lie above those before.
        card.Object.SiblingIndex = isLast ? -1 : 0;
        card.Object.Active = true;
        card.SetData(_data[index]);
    }

    TView Add(TView card)
    {
        card.Rect.Anchor = lineCount > 1 ? Anchor.BottomLeft : Anchor.Left;
        return _content.Object.AddChild(card);
    }

    /// <summary>In their order: whoever shows the same items again finds each on the card that it had.</summary>
    void ReleaseAll()
    {
        while (_first < _end)
            Release(_first++);
        _items.Clear();
        _first = _end = 0;
    }

    /// <summary>It stays switched on for now: most cards are needed again in the same moment.</summary>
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

        /// <summary>Null while it is out of sight.</summary>
        public TView? View { get; set; }
    }
}
