namespace Corvane.Gui;

/// <summary>Shows one element for each item: <c>new SimpleList { prefab = () => new OrderView(), With = [new Row { Gap = 8 }] }</c>.</summary>
/// <remarks>Each element needs a component that implements <see cref="IDataView{T}"/>.
/// Elements are created when they are needed. If a later sequence is shorter, the remaining elements are hidden and kept.</remarks>
public class SimpleList : UIComponent
{
    readonly List<SceneObject> _instances = [];
    bool _inited;

    public Func<SceneObject>? prefab { get; set; }

    /// <summary>The format of the elements' names, such as "Slot {0}" with the index. If empty, the index is appended to each element's own name.</summary>
    public string nameFormat { get; set; } = "";

    public int itemsCount { get; private set; }

    /// <summary>Called when the player clicks an element, with the index of the element.</summary>
    public Action<int>? OnClickItem
    {
        get;
        set
        {
            field = value;
            foreach (var element in _instances)
                SetClickHandler(element);
        }
    }

    /// <summary>All elements that have been created, including hidden ones.</summary>
    protected IReadOnlyList<SceneObject> instances => _instances;

    /// <summary>The maximum number of elements.</summary>
    protected virtual int capacity => int.MaxValue;

    protected virtual bool HasClickHandler => OnClickItem != null;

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
        Init();
        int count = 0;
        foreach (var item in Fitting(items))
        {
            var element = GetOrAddElement(count++);
            (GetDataView<T>(element) ?? throw CannotShow<T>(element)).SetData(item);
        }
        SetLength(count);
    }

    /// <summary>Shows one element for each item, waits until all are loaded, and hides elements that are no longer needed.</summary>
    public async Task SetDataAsync<T>(IEnumerable<T>? items)
    {
        Init();
        var shown = new List<Task>();
        foreach (var item in Fitting(items))
        {
            var element = GetOrAddElement(shown.Count);
            shown.Add((GetDataViewAsync<T>(element) ?? throw CannotShow<T>(element)).SetData(item));
        }
        await Task.WhenAll(shown);
        SetLength(shown.Count);
    }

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
    public IEnumerable<T> Elements<T>() where T : class
    {
        int count = itemsCount;
        for (int i = 0; i < count; i++)
            if (_instances[i].Get<T>() is { } found)
                yield return found;
    }

    public int IndexOf(SceneObject element) => _instances.IndexOf(element);

    public int IndexOf(Component component) => IndexOf(component.Object);

    /// <summary>Returns the element with this index and makes it visible. If necessary, the element is created.</summary>
    public virtual SceneObject GetOrAddElement(int index)
    {
        var element = index < _instances.Count ? _instances[index] : AddElement(index);
        element.Active = true;
        return element;
    }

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
        if (HasClickHandler)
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

    /// <summary>Called when the player has clicked an element or an object in it. <see cref="ClickHandler.currentTarget"/> is the clicked object.</summary>
    protected virtual void Handler()
    {
        int index = IndexOf(ClickedElement());
        if (index >= 0)
            OnClickItem?.Invoke(index);
    }

    /// <summary>Returns the element that was clicked, even if the click was on an object inside it.</summary>
    protected SceneObject ClickedElement()
    {
        var clicked = ClickHandler.currentTarget!;
        for (var at = clicked; at != null; at = at.Parent)
            if (at.Parent == Object)
                return at;
        return clicked;
    }

    IEnumerable<T> Fitting<T>(IEnumerable<T>? items)
    {
        int count = 0;
        foreach (var item in items ?? [])
        {
            if (count++ == capacity)
            {
                Log.Warning($"The list has only {capacity} elements, so further items aren't shown.", this);
                yield break;
            }
            yield return item;
        }
    }

    void SetClickHandler(SceneObject element)
    {
        if (HasClickHandler)
            element.AddClickEvent(Handler);
        else
            element.RemoveClickEvent(Handler);
    }

    static InvalidOperationException CannotShow<T>(SceneObject element) => new($"{element.Name} can't show a {typeof(T).Name}.");
}
