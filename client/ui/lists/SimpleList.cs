namespace Corvane.Gui;

/// <summary>
/// Shows a sequence of data, one element for each item: <c>new SimpleList { prefab = () => new OrderView(), With = [new Row { Gap = 8 }] }</c>.
/// The elements bear an <see cref="IDataView{T}"/> for what they show.
/// </summary>
/// <remarks>Elements are made when a sequence is longer than all before it. Those that a shorter one leaves over are only hidden.</remarks>
public class SimpleList : UIComponent
{
    readonly List<SceneObject> _instances = [];
    bool _inited;
    Action<int>? _onClickItem;

    /// <summary>Makes an element.</summary>
    public Func<SceneObject>? prefab { get; set; }

    /// <summary>Names new elements by their place, as in "Slot {0}". Empty: after their kind.</summary>
    public string nameFormat { get; set; } = "";

    /// <summary>How many elements are in use.</summary>
    public int itemsCount { get; private set; }

    /// <summary>Gets the place of the element that was clicked.</summary>
    public Action<int>? OnClickItem
    {
        get => _onClickItem;
        set
        {
            _onClickItem = value;
            foreach (var element in _instances)
                SetClickHandler(element);
        }
    }

    /// <summary>All elements made so far, also the hidden ones.</summary>
    protected IReadOnlyList<SceneObject> instances => _instances;

    /// <summary>How many elements there can be.</summary>
    protected virtual int capacity => int.MaxValue;

    protected virtual bool HasClickHandler => OnClickItem != null;

    public void Init()
    {
        if (_inited)
            return;
        _inited = true;
        OnInit();
    }

    /// <summary>Null is an empty sequence.</summary>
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

    /// <summary>All elements start at once. Those left over stay until the others are ready.</summary>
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

    /// <summary>Null where no element was made.</summary>
    public UIRect? GetElement(int index) => index >= 0 && index < _instances.Count ? _instances[index].Rect : null;

    public T? GetElement<T>(int index) where T : class => GetElement(index)?.Object.Get<T>();

    /// <summary>The components of the elements in use, in order.</summary>
    public IEnumerable<T> Elements<T>() where T : class
    {
        int count = itemsCount;
        for (int i = 0; i < count; i++)
            if (_instances[i].Get<T>() is { } found)
                yield return found;
    }

    /// <summary>-1 for what is no element.</summary>
    public int IndexOf(SceneObject element) => _instances.IndexOf(element);

    public int IndexOf(Component component) => IndexOf(component.Object);

    /// <summary>The element of that place, shown. It is made if there is none yet.</summary>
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

    /// <summary>Takes an object of the list for its next element.</summary>
    public void AddElement(SceneObject element)
    {
        if (_instances.Contains(element))
            return;
        _instances.Add(element);
        if (HasClickHandler)
            SetClickHandler(element);
    }

    /// <summary>Where the elements show their data; their own component, unless a list knows better.</summary>
    protected virtual IDataView<T>? GetDataView<T>(SceneObject element) => element.Get<IDataView<T>>();

    protected virtual IDataViewAsync<T>? GetDataViewAsync<T>(SceneObject element) => element.Get<IDataViewAsync<T>>();

    /// <summary>Once, before the first element.</summary>
    protected virtual void OnInit() { }

    protected virtual SceneObject Instantiate(int index)
    {
        var element = (prefab ?? throw new InvalidOperationException($"{Object.Name} has no template for its elements."))();
        element.Name = nameFormat == "" ? $"{element.Name} #{index}" : string.Format(nameFormat, index);
        return Object.AddChild(element);
    }

    /// <summary>An element was clicked: <see cref="ClickHandler.currentTarget"/>, or something above it.</summary>
    protected virtual void Handler()
    {
        int index = IndexOf(ClickedElement());
        if (index >= 0)
            OnClickItem?.Invoke(index);
    }

    /// <summary>What lies directly in the list.</summary>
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
                Log.Warning($"There is room for {capacity} elements only.", this);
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
