namespace Corvane.Gui.Town;

/// <summary>A <see cref="SkinGroupUIView"/> that also passes data to a component of its picture, for example that a ship has just been bought.</summary>
public class SkinGroupUIView<T> : SkinGroupUIView, IDataView<T>
{
    public IDataView<T>? DataView { get; private set; }

    public override async Task<bool> LoadView(AssetReferenceGameObject reference)
    {
        bool isReplaced = await base.LoadView(reference);
        if (!isReplaced)
            return false;
        DataView = View?.GetBelow<IDataView<T>>();
        return true;
    }

    public void SetData(T data) => DataView?.SetData(data);
}
