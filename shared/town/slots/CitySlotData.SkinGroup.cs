namespace Corvane;

public abstract partial class CitySlotData
{
    /// <summary>A part of a building whose appearance the player can change, with its skins.</summary>
    /// <remarks>
    /// While no skin is applied, the game shows these models:
    /// in the town, <see cref="defaultView"/> or, with <see cref="slotViewAsDefault"/>, the building's <see cref="mainView"/>;
    /// on screens, <see cref="defaultUIView"/> or, if it is empty, the same model as in the town;
    /// in pictures of the building, <see cref="mainView"/> or, with <see cref="slotViewAsPicture"/>, <see cref="defaultView"/>.
    /// </remarks>
    public class SkinGroup
    {
        public string name = "";
        public CitySlotSkinData[] skins = [];

        /// <summary>Whether pictures of the building show <see cref="defaultView"/>, not <see cref="mainView"/>. The name suggests the opposite.</summary>
        public bool slotViewAsPicture;

        /// <summary>Whether the lot's paving depends on the skin of this group. Can be set for only one group of a building.</summary>
        public bool hasAreaDependence;

        /// <summary>Whether the building's main model is shown while no skin of this group is applied. Otherwise, <see cref="defaultView"/> is shown.</summary>
        /// <remarks>Can be set for only one group of a building.</remarks>
        public bool slotViewAsDefault;

        /// <summary>The model that is shown while no skin of this group is applied.</summary>
        public AssetReferenceGameObject defaultView = new();

        /// <summary>The model that screens show instead of <see cref="defaultView"/>. If empty, they show the same one.</summary>
        public AssetReferenceGameObject defaultUIView = new();

        /// <summary>The vehicle or person whose appearance the skins of this group change, or null if they change the building.</summary>
        public MovableEntityData? movableObject;

        public IEnumerable<AssetReferenceGameObject> GetPossibleEditorPreviews() => skins.Select(skin => skin.view).Prepend(defaultView);

        /// <summary>Returns a model of this group: 0 is the one without a skin, 1 that of the first skin.</summary>
        public AssetReferenceGameObject GetEditorPreview(int index) => index < 1 ? defaultView : skins[index - 1].view;
    }
}
