namespace Corvane.Gui;

/// <summary>Shows one element for each item: <c>new SimpleList { prefab = () => new OrderView(), With = [new Row { Gap = 8 }] }</c>.</summary>
/// <remarks>Each element needs a component that implements <see cref="IDataView{T}"/>.
/// Elements are created when they are needed (see the part Elements). If a later sequence is shorter, the others are hidden and kept.</remarks>
public partial class SimpleList : UIComponent
{
    bool _inited;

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
        Init();
        int count = 0;
        foreach (var item in GetFitting(items ?? []))
        {
            var element = GetOrAddElement(count);
            (GetDataView<T>(element) ?? throw NoView<T>(element)).SetData(item);
            count++;
        }
        SetLength(count);
    }

    /// <summary>Shows one element for each item, waits until all are loaded, and then hides elements that are no longer needed.</summary>
    /// <remarks>Don't change the list in the meantime, because this method sets the number of elements at the end.</remarks>
    public async Task SetDataAsync<T>(IEnumerable<T>? items)
    {
        Init();
        var loading = new List<Task>();
        foreach (var item in GetFitting(items ?? []))
        {
            var element = GetOrAddElement(loading.Count);
            loading.Add((GetDataViewAsync<T>(element) ?? throw NoView<T>(element)).SetData(item));
        }
        await Task.WhenAll(loading);
        SetLength(loading.Count);
    }

    /// <summary>Called once, before the list shows data for the first time.</summary>
    protected virtual void OnInit() { }

    /// <summary>Returns the object that shows the data of an element: by default, a component of the element.</summary>
    protected virtual IDataView<T>? GetDataView<T>(SceneObject element) => element.Get<IDataView<T>>();

    protected virtual IDataViewAsync<T>? GetDataViewAsync<T>(SceneObject element) => element.Get<IDataViewAsync<T>>();

    /// <summary>Returns the items for which the list has room: by default, all.</summary>
    protected virtual IEnumerable<T> GetFitting<T>(IEnumerable<T> items) => items;

    static InvalidOperationException NoView<T>(SceneObject element) => new($"{element.Name} can't show a {typeof(T).Name}.");
}
