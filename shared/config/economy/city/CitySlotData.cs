namespace Corvane;

/// <summary>What may stand on a city slot, and how it looks.</summary>
public abstract class CitySlotData : GameItem
{
    /// <summary>A part of the slot whose look the player can change.</summary>
    public class SkinGroup
    {
        public string name = "";
        public CitySlotSkinData[] skins = [];

        /// <summary>Pictures of the building show this group.</summary>
        public bool slotViewAsPicture;

        /// <summary>The look depends on the slot's area; at most one group of a slot.</summary>
        public bool hasAreaDependence;

        /// <summary>Without a skin the slot's own view shows; at most one group of a slot.</summary>
        public bool slotViewAsDefault;

        public AssetReferenceGameObject defaultView = new();
        public AssetReferenceGameObject defaultUIView = new();
        public MovableEntityData? movableObject;
    }

    /// <summary>While nothing is built; the main view when unset.</summary>
    public AssetReferenceGameObject emptyView = new();

    [NamedAfterRecord]
    public AssetReferenceGameObject mainView = new();
    public SkinGroup[] skinGroups = [];
    public SoundEntityData? sounds;
}
