namespace Corvane.Gui;

/// <summary>Shows one element for each item: <c>new SimpleList { prefab = () => new OrderView(), With = [new Row { Gap = 8 }] }</c>.</summary>
/// <remarks>Each element needs a component that implements <see cref="IDataView{T}"/>.
/// Elements are created when they are needed. If a later sequence is shorter, the remaining elements are hidden and kept.</remarks>
public class SimpleList : UIComponent
{
    readonly List<SceneObject> _instances = [];
    bool _inited;

    /// <summary>Creates an element. Required, unless a derived class overrides <see cref="Instantiate"/>.</summary>
    public Func<SceneObject>? prefab { get; set; }

    /// <summary>The format of the elements' names, such as "Slot {0}" with the index. If empty, the index is appended to each element's own name.</summary>
    public string nameFormat { get; set; } = "";

    /// <summary>The number of elements that show an item.</summary>
    public int itemsCount { get; private set; }

    /// <summary>Called when the player clicks an element, with the index of the element.</summary>
    public Action<int>? OnClickItem
    {
        get;
        set
        {
            field = value;
            _instances.ForEach(SetClickHandler);
        }
    }

    /// <summary>All elements that have been created, including hidden ones.</summary>
    protected IReadOnlyList<SceneObject> instances => _instances;

    /// <summary>The maximum number of elements.</summary>
    protected virtual int capacity => int.MaxValue;

    /// <summary>Whether elements are clickable.</summary>
    protected virtual bool HasClickHandler => OnClickItem != null;

    /// <summary>Prepares the list for its first data. <see cref="SetData{T}"/> does this itself.</summary>
    public void Init()
    {
        if (_inited)
            return;
        _inited = true;
        OnInit();
    }

    /// <summary>Shows one element for each item. Null shows no elements.</summary>
    public void SetData<T>(IEnumerable<T>? items)
    {
        int count = 0;
        foreach (var (view, item) in AssignViews(items, GetDataView<T>))
        {
            view.SetData(item);
            count++;
        }
        SetLength(count);
    }

    /// <summary>Shows one element for each item, waits until all are loaded, and hides elements that are no longer needed.</summary>
    public async Task SetDataAsync<T>(IEnumerable<T>? items)
    {
        var shown = new List<Task>();
        foreach (var (view, item) in AssignViews(items, GetDataViewAsync<T>))
            shown.Add(view.SetData(item));
        await Task.WhenAll(shown);
        SetLength(shown.Count);
    }

    /// <summary>Changes the number of elements in use, and hides those that are no longer needed. Doesn't create or show any.</summary>
    public void SetLength(int length)
    {
        for (int i = 0; i < itemsCount; i++)
            _instances[i].Active = i < length;
        itemsCount = length;
    }

    public void Clear() => SetLength(0);

    /// <summary>Returns the element with this index, even if it is hidden, or null if it hasn't been created.</summary>
    public UIRect? GetElement(int index) => index >= 0 && index < _instances.Count ? _instances[index].Rect : null;

    public T? GetElement<T>(int index) where T : class => GetElement(index)?.Object.Get<T>();

    /// <summary>Returns the <typeparamref name="T"/> component of each element in use, in order.</summary>
    public IEnumerable<T> Elements<T>() where T : class => _instances[..itemsCount].Select(element => element.Get<T>()).OfType<T>();

    /// <summary>Returns the index of an element, or -1 if the object isn't an element of this list.</summary>
    public int IndexOf(SceneObject element) => _instances.IndexOf(element);

    public int IndexOf(Component component) => IndexOf(component.Object);

    /// <summary>Returns the element with this index and makes it visible. If necessary, creates it as the next element.</summary>
    public virtual SceneObject GetOrAddElement(int index)
    {
        var element = index < _instances.Count ? _instances[index] : AddElement(index);
        element.Active = true;
        return element;
    }

    /// <summary>Creates the next element. The index must be the number of existing elements.</summary>
    public SceneObject AddElement(int index)
    {
        var element = Instantiate(index);
        AddElement(element);
        return element;
    }

    /// <summary>Uses an existing child of the list as its next element.</summary>
    public void AddElement(SceneObject element)
    {
        if (_instances.Contains(element))
            return;
        _instances.Add(element);
        SetClickHandler(element);
    }

    /// <summary>Returns the object that shows the data of an element: by default, a component of the element.</summary>
    protected virtual IDataView<T>? GetDataView<T>(SceneObject element) => element.Get<IDataView<T>>();

    protected virtual IDataViewAsync<T>? GetDataViewAsync<T>(SceneObject element) => element.Get<IDataViewAsync<T>>();

    /// <summary>Called once, before the list shows data for the first time.</summary>
    protected virtual void OnInit() { }

    protected virtual SceneObject Instantiate(int index)
    {
        var element = (prefab ?? throw new InvalidOperationException($"{Object.Name} needs a {nameof(prefab)} to create elements."))();
        element.Name = nameFormat == "" ? $"{element.Name} #{index}" : string.Format(nameFormat, index);
        return Object.AddChild(element);
    }

    /// <summary>Called when the player has clicked an element or an object in it.</summary>
    protected virtual void Handler(SceneObject element) => OnClickItem?.Invoke(IndexOf(element));

    /// <summary>Returns each item with the view that has to show it, one for each element. Items beyond the <see cref="capacity"/> are left out.</summary>
    IEnumerable<(TView View, T Item)> AssignViews<TView, T>(IEnumerable<T>? items, Func<SceneObject, TView?> getView) where TView : class
    {
        Init();
        int count = 0;
        foreach (var item in items ?? [])
        {
            if (count == capacity)
            {
                Log.Warning($"The list has only {capacity} elements, so further items aren't shown.", this);
                yield break;
            }
            var element = GetOrAddElement(count++);
            yield return (getView(element) ?? throw new InvalidOperationException($"{element.Name} can't show a {typeof(T).Name}."), item);
        }
    }

    void SetClickHandler(SceneObject element)
    {
        if (HasClickHandler)
            element.AddClickEvent(() => Handler(element));
    }
}
