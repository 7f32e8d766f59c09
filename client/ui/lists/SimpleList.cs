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

    protected virtual bool HasClickHandler => OnClickItem != null;

    /// <summary>Calls <see cref="OnInit"/> if this hasn't happened yet. <see cref="SetData{T}"/> does this itself.</summary>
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
        int count = ShowEach(items, (element, item) => (GetDataView<T>(element) ?? throw NoView<T>(element)).SetData(item));
        SetLength(count);
    }

    /// <summary>Shows one element for each item, waits until all are loaded, and hides elements that are no longer needed.</summary>
    /// <remarks>Don't change the list before the task has completed, because it sets the number of elements at the end.</remarks>
    public async Task SetDataAsync<T>(IEnumerable<T>? items)
    {
        var loading = new List<Task>();
        int count = ShowEach(items, (element, item) => loading.Add((GetDataViewAsync<T>(element) ?? throw NoView<T>(element)).SetData(item)));
        await Task.WhenAll(loading);
        SetLength(count);
    }

    /// <summary>Changes the number of elements in use, and hides those that are no longer needed. Doesn't create or show any.</summary>
    /// <param name="length">The new number. It must not be greater than the number of elements that have been created.</param>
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

    /// <summary>Creates an element, gives it a name and adds it to this object.</summary>
    protected virtual SceneObject Instantiate(int index)
    {
        var element = (prefab ?? throw new InvalidOperationException($"{Object.Name} needs a {nameof(prefab)} to create elements."))();
        element.Name = nameFormat == "" ? $"{element.Name} #{index}" : string.Format(nameFormat, index);
        return Object.AddChild(element);
    }

    /// <summary>Called when the player has clicked an element or an object in it.</summary>
    protected virtual void Handler(SceneObject element) => OnClickItem?.Invoke(IndexOf(element));

    /// <summary>Calls <paramref name="show"/> for each item, with the element that must show it. Leaves out items beyond the <see cref="capacity"/>.</summary>
    /// <returns>The number of items that are shown.</returns>
    int ShowEach<T>(IEnumerable<T>? items, Action<SceneObject, T> show)
    {
        Init();
        int count = 0;
        foreach (var item in items ?? [])
        {
            if (count == capacity)
            {
                Log.Warning($"The list has only {capacity} elements, so further items aren't shown.", this);
                break;
            }
            show(GetOrAddElement(count), item);
            count++;
        }
        return count;
    }

    static InvalidOperationException NoView<T>(SceneObject element) => new($"{element.Name} can't show a {typeof(T).Name}.");

    void SetClickHandler(SceneObject element)
    {
        if (HasClickHandler)
            element.AddClickEvent(() => Handler(element));
    }
}
