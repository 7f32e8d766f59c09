namespace Corvane;

// What previews of the town show on the lot. Design tools use them to arrange the town without a player.
public abstract partial class CitySlotInstanceData
{
    /// <summary>The paving.</summary>
    public virtual AssetReferenceScriptableObject PreviewAreaData => areaData;

    /// <summary>The model. By default, that of the empty lot or, if there is none, that of the building. Null if there is no model at all.</summary>
    /// <remarks>The first access chooses the model, and keeps it in <see cref="previewAsset"/>.</remarks>
    public AssetReferenceGameObject? PreviewAsset
    {
        get
        {
            if (slotVariant.item is not { } building)
                return null;
            if (previewAsset.IsNull() && building.GetPossibleEditorPreviews().FirstOrDefault(view => !view.IsNull()) is { } first)
                previewAsset = first;
            return previewAsset.IsNull() ? null : previewAsset;
        }
        set => previewAsset = value ?? new();
    }

    /// <summary>Returns the model of a part of the building that has its own skins. Empty if there is no such part.</summary>
    public AssetReferenceGameObject GetPartPreview(int skinGroup) => SlotData?.skinGroups.At(skinGroup)?.GetEditorPreview(0) ?? new();
}
