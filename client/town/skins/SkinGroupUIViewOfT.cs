namespace Corvane.Gui.Town;

/// <summary>Hands data on to the look that is shown.</summary>
public class SkinGroupUIView<T> : SkinGroupUIView, IDataView<T>
{
    /// <summary>Null until a look is there that takes such data.</summary>
    public IDataView<T>? DataView { get; private set; }

    public override async Task<bool> LoadView(AssetReferenceGameObject reference)
    {
        if (!await base.LoadView(reference))
            return false;
        DataView = View?.GetBelow<IDataView<T>>();
        return true;
    }

    public void SetData(T data) => DataView?.SetData(data);
}
