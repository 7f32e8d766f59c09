namespace Corvane.Gui;

/// <summary>A list whose elements a function fills: once each, however often they show other data. <see cref="ProtoGuiLists"/> makes it.</summary>
public sealed class ProtoGuiSimpleList : SimpleList
{
    readonly Dictionary<SceneObject, DataViewProxy> _dataProxies = [];

    public required ProtoGuiStyle style { get; init; }

    /// <summary>Builds an element, and gives what shows one item there: a <c>Func&lt;ProtoGui, Action&lt;T&gt;&gt;</c> for the items of the list.</summary>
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
