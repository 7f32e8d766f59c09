namespace Corvane;

// What previews of the town show on the lot. Design tools use them to arrange the town without a player.
public abstract partial class CitySlotInstanceData
{
    /// <summary>The paving that previews of the town show on this lot.</summary>
    public virtual AssetReferenceScriptableObject PreviewAreaData => areaData;

    /// <summary>The model that previews of the town show on this lot. By default the model of the empty lot or, if there is none, of the building.</summary>
    /// <remarks>Null if there is no model at all. The first access chooses the model, and keeps it in <see cref="previewAsset"/>.</remarks>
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

    /// <summary>Returns the model that previews of the town show for a part of the building with its own skins. Empty if there is no such part.</summary>
    public AssetReferenceGameObject GetPartPreview(int skinGroup) => SlotData?.skinGroups.At(skinGroup)?.GetEditorPreview(0) ?? new();
}
