namespace Corvane;

public abstract partial class CitySlotData
{
    /// <summary>A part of a building with its own skins, such as a ship of the port. The part can also be the whole building.</summary>
    /// <remarks>Until the player chooses a skin, the part has its default model.</remarks>
    public class SkinGroup
    {
        /// <summary>The name for game designers, in messages about errors.</summary>
        public string name = "";

        public CitySlotSkinData[] skins = [];

        /// <summary>Whether the picture of the building on its district's screen shows <see cref="defaultView"/> instead of <see cref="mainView"/>.</summary>
        public bool slotViewAsPicture;

        /// <summary>Whether the lot's paving depends on the skin of this group. <see cref="Validate"/> allows this for only one group of a building.</summary>
        public bool hasAreaDependence;

        /// <summary>Whether the default model is that of the building itself, and not <see cref="defaultView"/>.</summary>
        /// <remarks><see cref="Validate"/> allows this for only one group of a building.</remarks>
        public bool slotViewAsDefault;

        /// <summary>The default model. Must be set unless <see cref="slotViewAsDefault"/> is true.</summary>
        public AssetReferenceGameObject defaultView = new();

        /// <summary>The default model on screens. If empty, they show the same one as the town.</summary>
        public AssetReferenceGameObject defaultUIView = new();

        /// <summary>The vehicle or person whose appearance the skins change, or null if they change the building.</summary>
        public MovableEntityData? movableObject;

        /// <summary>Returns all models of this group in the town: the default one, then those of the skins.</summary>
        public IEnumerable<AssetReferenceGameObject> GetPossibleEditorPreviews() => skins.Select(skin => skin.view).Prepend(defaultView);

        /// <summary>Returns the model with the given index in <see cref="GetPossibleEditorPreviews"/>.</summary>
        public AssetReferenceGameObject GetEditorPreview(int index) => index > 0 ? skins[index - 1].view : defaultView;
    }
}
