namespace Corvane.Gui;

/// <summary>A list of one kind of views that its owner keeps as a field and puts into its tree: <c>new SimpleList&lt;OrderView, Order&gt;(() => new OrderView()) { container = new Panel { With = [new Row()] } }</c>.</summary>
/// <param name="view">Makes an element.</param>
/// <param name="separator">Makes what stands between two elements, if anything does.</param>
public class SimpleList<TView, TData>(Func<TView> view, Func<SceneObject>? separator = null) where TView : Component, IDataView<TData>
{
    readonly List<TView> _instances = [];

    /// <summary>The one before element k stands at k - 1.</summary>
    readonly List<SceneObject> _separators = [];

    /// <summary>What the elements stand in.</summary>
    public UIComponent container { get; init; } = new Panel();

    /// <summary>How many elements are in use.</summary>
    public int itemsCount { get; private set; }

    public IEnumerable<TView> Elements => _instances.Take(itemsCount);

    public static implicit operator SceneObject(SimpleList<TView, TData> list) => list.container;

    /// <param name="items">One for each element.</param>
    /// <param name="animate">Whether the elements come in one after another.</param>
    public void SetData(IEnumerable<TData> items, bool animate = false)
    {
        int count = 0;
        foreach (var item in items)
        {
            var element = count < _instances.Count ? _instances[count] : AddElement(count);
            element.Object.Active = true;
            element.SetData(item);
            count++;
        }
        SetLength(count);
        if (animate)
            UIObject.Fade(container, fadeIn: true, force: true);
    }

    public void Clear() => SetLength(0);

    /// <summary>In use or not.</summary>
    public TView GetElement(int index) => _instances[index];

    public TView? Find(Predicate<TView> predicate) => FindIndex(predicate) is >= 0 and var index ? _instances[index] : null;

    /// <summary>Among those in use; -1 when none passes.</summary>
    public int FindIndex(Predicate<TView> predicate) => _instances.FindIndex(0, itemsCount, element => !element.IsDestroyed && predicate(element));

    public int IndexOf(TView element) => _instances.IndexOf(element);

    public int IndexOf(SceneObject element) => _instances.FindIndex(other => other.Object == element);

    /// <summary>Shows an element in the list's scroll view, if it has one.</summary>
    public void ScrollTo(int index) => ScrollTo(_instances[index].Object.Rect);

    public void ScrollTo(UIRect part)
    {
        if (Scroll is { } scroll)
            GUIUtils.ScrollTo(scroll, part);
    }

    /// <param name="position">From 0 to 1, on each axis that scrolls; upright ones begin at 1.</param>
    public void ScrollTo(float position)
    {
        if (Scroll is { } scroll)
            scroll.Value = new(scroll.Horizontal ? position : scroll.Value.X, scroll.Vertical ? position : scroll.Value.Y);
    }

    public TView AddElement(int index)
    {
        if (separator != null && _instances.Count > 0)
            _separators.Add(container.Object.AddChild(separator()));
        var element = Instantiate(index);
        _instances.Add(element);
        return element;
    }

    protected virtual TView Instantiate(int index)
    {
        var element = view();
        element.Object.Name = $"{element.Object.Name} #{index}";
        return container.Object.AddChild(element);
    }

    ScrollView? Scroll => container.Object.GetAbove<ScrollView>();

    void SetLength(int count)
    {
        for (int i = count; i < itemsCount; i++)
            _instances[i].Object.Active = false;
        for (int i = 0; i < _separators.Count; i++)
            _separators[i].Active = i + 1 < count;
        itemsCount = count;
    }
}
