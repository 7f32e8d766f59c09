namespace Corvane.Gui;

/// <summary>A list whose elements all have the same type. It isn't a component: adding it to a parent adds its <see cref="container"/>.</summary>
/// <remarks><c>new SimpleList&lt;OrderView, Order&gt;(() => new OrderView()) { container = new Panel { With = [new Row()] } }</c></remarks>
/// <param name="separator">Creates an object to put between two elements. Null creates none.</param>
public class SimpleList<TView, TData>(Func<TView> view, Func<SceneObject>? separator = null) where TView : Component, IDataView<TData>
{
    /// <summary>All elements that have been created. The first <see cref="itemsCount"/> show an item. The others are hidden until they are needed.</summary>
    readonly List<TView> _instances = [];

    /// <summary>The separators. The one with index k is between the elements k and k + 1.</summary>
    readonly List<SceneObject> _separators = [];

    /// <summary>The parent of the elements. Its layout group positions them.</summary>
    public UIComponent container { get; init; } = new Panel();

    public int itemsCount { get; private set; }

    public IEnumerable<TView> Elements => _instances.Take(itemsCount);

    public static implicit operator SceneObject(SimpleList<TView, TData> list) => list.container;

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

    public TView? Find(Predicate<TView> predicate) => FindIndex(predicate) is >= 0 and var index ? _instances[index] : null;

    /// <summary>Returns the index of the first element that shows a matching item, or -1. After the list was destroyed, this is always -1.</summary>
    public int FindIndex(Predicate<TView> predicate) => _instances.FindIndex(0, itemsCount, element => !element.IsDestroyed && predicate(element));

    // The following methods also accept and find hidden elements.
    public TView GetElement(int index) => _instances[index];
    public int IndexOf(TView element) => _instances.IndexOf(element);
    public int IndexOf(SceneObject element) => _instances.FindIndex(other => other.Object == element);

    /// <summary>Scrolls to the element with this index. Does nothing if the list isn't inside a scroll view.</summary>
    public void ScrollTo(int index) => ScrollTo(_instances[index].Object.Rect);

    public void ScrollTo(UIRect part)
    {
        if (container.Object.GetAbove<ScrollView>() is { } scroll)
            GUIUtils.ScrollTo(scroll, part);
    }

    /// <summary>Scrolls to a relative position. Does nothing if the list isn't inside a scroll view.</summary>
    /// <remarks>The type of the number matters: <c>ScrollTo(1f)</c> scrolls to an end of the list, <c>ScrollTo(1)</c> to the second element.</remarks>
    /// <param name="position">The position from 0 to 1. 1 is the right end of a horizontal list, but the top of a vertical one.</param>
    public void ScrollTo(float position)
    {
        if (container.Object.GetAbove<ScrollView>() is { } scroll)
            scroll.Value = new(scroll.Horizontal ? position : scroll.Value.X, scroll.Vertical ? position : scroll.Value.Y);
    }

    /// <summary>Creates the next element. <see cref="SetData"/> does this when it needs one.</summary>
    /// <param name="index">The index of the new element, which becomes a part of its name. Must be the number of existing elements.</param>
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

    void SetLength(int count)
    {
        for (int i = count; i < itemsCount; i++)
            _instances[i].Object.Active = false;
        for (int i = 0; i < _separators.Count; i++)
            _separators[i].Active = i + 1 < count;
        itemsCount = count;
    }
}
