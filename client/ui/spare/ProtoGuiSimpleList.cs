namespace Corvane.Gui;

/// <summary>A list whose elements are built by a function. Each is built once and then shows different items. Created by <see cref="ProtoGuiLists"/>.</summary>
public sealed class ProtoGuiSimpleList : SimpleList
{
    readonly Dictionary<SceneObject, DataViewProxy> _dataProxies = [];

    public required ProtoGuiStyle style { get; init; }

    /// <summary>Builds an element and returns an action that shows an item in it: <c>Func&lt;ProtoGui, Action&lt;T&gt;&gt;</c> for items of type T.</summary>
    public required Delegate filler { get; init; }

    protected override IDataView<T>? GetDataView<T>(SceneObject element)
    {
        if (filler is not Func<ProtoGui, Action<T>> fill)
            return null;
        if (!_dataProxies.TryGetValue(element, out var proxy))
            _dataProxies[element] = proxy = new DataViewProxy<T>(fill(new(element.Rect, style)));
        return proxy as IDataView<T>;
    }

    abstract class DataViewProxy;

    sealed class DataViewProxy<T>(Action<T> setup) : DataViewProxy, IDataView<T>
    {
        public void SetData(T data) => setup(data);
    }
}
