namespace Corvane.Gui;

// Creates, finds and hides the elements, and handles clicks on them.
public partial class SimpleList
{
    readonly List<SceneObject> _instances = [];

    /// <summary>Creates an element. Required, unless a derived class overrides <see cref="Instantiate"/>.</summary>
    public Func<SceneObject>? prefab { get; set; }

    /// <summary>The format of the elements' names, such as "Slot {0}" with the index. If empty, the index is appended to each element's own name.</summary>
    public string nameFormat { get; set; } = "";

    /// <summary>The number of elements that show an item, as set by <see cref="SetLength"/>.</summary>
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

    protected virtual bool HasClickHandler => OnClickItem != null;

    /// <summary>Returns the element with this index, even if it is hidden, or null if it hasn't been created.</summary>
    public UIRect? GetElement(int index) => index >= 0 && index < _instances.Count ? _instances[index].Rect : null;

    public T? GetElement<T>(int index) where T : class => GetElement(index)?.Object.Get<T>();

    /// <summary>Returns the <typeparamref name="T"/> component of each element in use, in order.</summary>
    public IEnumerable<T> Elements<T>() where T : class => _instances[..itemsCount].Select(element => element.Get<T>()).OfType<T>();

    /// <summary>Returns the index of an element, or -1 if the object isn't an element of this list.</summary>
    public int IndexOf(SceneObject element) => _instances.IndexOf(element);

    public int IndexOf(Component component) => IndexOf(component.Object);

    /// <summary>Changes the number of elements in use, and hides those that are no longer needed. Doesn't create or show any.</summary>
    /// <param name="length">The new number. It must not be greater than the number of elements that have been created.</param>
    public void SetLength(int length)
    {
        for (int i = 0; i < itemsCount; i++)
            _instances[i].Active = i < length;
        itemsCount = length;
    }

    public void Clear() => SetLength(0);

    /// <summary>Returns the element with this index and makes it visible. Creates it if it is the next one. Call <see cref="SetLength"/> afterwards.</summary>
    public virtual SceneObject GetOrAddElement(int index)
    {
        var element = index < _instances.Count ? _instances[index] : AddElement(index);
        element.Active = true;
        return element;
    }

    /// <summary>Creates the next element, whose index must be the number of existing ones.</summary>
    public SceneObject AddElement(int index)
    {
        var element = Instantiate(index);
        AddElement(element);
        return element;
    }

    /// <summary>Uses a child of the list as its next element. Does nothing if it is an element already.</summary>
    public void AddElement(SceneObject element)
    {
        if (_instances.Contains(element))
            return;
        _instances.Add(element);
        SetClickHandler(element);
    }

    /// <summary>Creates an object for an element, gives it a name and adds it to this object. Derived classes can use existing objects.</summary>
    protected virtual SceneObject Instantiate(int index)
    {
        var element = (prefab ?? throw new InvalidOperationException($"{Object.Name} needs a {nameof(prefab)} to create elements."))();
        element.Name = nameFormat == "" ? $"{element.Name} #{index}" : string.Format(nameFormat, index);
        return Object.AddChild(element);
    }

    /// <summary>Called when the player has clicked an element or an object in it.</summary>
    protected virtual void Handler(SceneObject element) => OnClickItem?.Invoke(IndexOf(element));

    /// <summary>Makes an element clickable if the list has a click handler. An element has only one handler, so repeated calls change nothing.</summary>
    void SetClickHandler(SceneObject element)
    {
        if (HasClickHandler)
            element.AddClickEvent(() => Handler(element));
    }
}
