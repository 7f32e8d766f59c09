namespace Corvane;

/// <summary>Something that can be built on a lot in the town, with its models and skins.</summary>
public abstract class CitySlotData : GameItem, IHasPrerequisites<int>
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

    /// <summary>The model that is shown while nothing is built. If empty, buildings use their main model.</summary>
    public AssetReferenceGameObject emptyView = new();

    [NamedAfterRecord]
    public AssetReferenceGameObject mainView = new();

    public SkinGroup[] skinGroups = [];
    public SoundEntityData? sounds;

    public IEnumerable<CitySlotSkinData> SlotSkins => skinGroups.SelectMany(group => group.skins);

    public bool HasSingleSkinGroup => skinGroups.Length == 1;

    /// <summary>The index of the skin group that changes the whole building, or -1 if each group changes only a part.</summary>
    public int OwnSkinGroup => HasSingleSkinGroup ? 0 : Array.FindIndex(skinGroups, group => group.slotViewAsDefault);

    /// <summary>The class of the lots on which this building or decoration can be built.</summary>
    public abstract Type InstanceType { get; }

    /// <summary>Returns the index of the skin group that contains the skin.</summary>
    /// <exception cref="InvalidOperationException">No group contains the skin.</exception>
    public int GetGroupForSkin(CitySlotSkinData skin) =>
        skinGroups.Select((group, index) => (group, index)).First(entry => entry.group.skins.Contains(skin)).index;

    /// <summary>Returns the unmet requirement for an upgrade from the given level, or null.</summary>
    public virtual Requirement? GetRequirement(int level) => null;

    public virtual IEnumerable<AssetReferenceGameObject> GetPossibleEditorPreviews() => [emptyView, mainView];

    /// <inheritdoc/>
    /// <remarks>The errors are written for the game designers, mostly in their language.</remarks>
    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        CheckSkinGroups(result);
        if (!CityData.Instance.IsOnScene(this))
        {
            result.LogWarning("Не используется на сцене", Validation.Flags.Default);
            return;
        }
        if (caption.EmptyKey)
            result.NoLocKey(nameof(caption));
        if (mainView.IsNull())
            result.NoAsset(nameof(mainView));
    }

    void CheckSkinGroups(Validation.Result result)
    {
        bool hasDefault = false;
        bool hasArea = false;
        foreach (var group in skinGroups)
        {
            if (group.slotViewAsDefault && hasDefault)
                result.Invalid("skinGroup", "Можно привязать только одну группу скинов к вьюшке слота");
            if (!group.slotViewAsDefault && group.defaultView.IsNull())
                result.NullRef("skinGroup", "Не задана дефолтная вьюха для группы " + group.name);
            // The paving can depend on only one group.
            if (group.hasAreaDependence && hasArea)
                result.Invalid(nameof(skinGroups), "Has more than one addiction from area.");
            // The record of a skin may have been deleted.
            if (group.skins.Contains(null))
                result.NullRef("skinGroup", group.name);
            hasDefault |= group.slotViewAsDefault;
            hasArea |= group.hasAreaDependence;
        }
    }
}
