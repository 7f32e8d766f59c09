namespace Corvane;

// What previews of the town show on the lot. Design tools use them to arrange the town without a player.
public abstract partial class CitySlotInstanceData
{
    /// <summary>The paving of the lot in previews. On the event island, it can be that of an event.</summary>
    public virtual AssetReferenceScriptableObject PreviewAreaData => areaData;

    /// <summary>The model on the lot in previews. Tools set it to show another model of the building, for example that of a level or skin.</summary>
    /// <remarks>By default the first model of the building, usually that of the empty lot. Null if there is no building, or if it has no models.</remarks>
    public AssetReferenceGameObject? PreviewAsset
    {
        get
        {
            if (slotVariant.item is not { } building)
                return null; // The model in previewAsset can be that of a building that the lot no longer has.
            if (!previewAsset.IsNull())
                return previewAsset;
            var first = building.GetPossibleEditorPreviews().FirstOrDefault(view => !view.IsNull());
            if (first != null)
                previewAsset = first; // Stores the choice, because previews read this property in each frame.
            return first;
        }
        set => previewAsset = value ?? new();
    }

    /// <summary>Returns the model of a part of the building that has its own skins, such as a ship of the port. Previews show it without a skin.</summary>
    /// <param name="skinGroup">The index of the part's skin group. If there is no such group, the result is empty.</param>
    public AssetReferenceGameObject GetPartPreview(int skinGroup)
    {
        const int WithoutSkin = 0;
        return SlotData?.skinGroups.At(skinGroup)?.GetEditorPreview(WithoutSkin) ?? new();
    }
}
