namespace Corvane;

/// <summary>What may stand on a city slot, and how it looks.</summary>
public abstract class CitySlotData : GameItem, IHasPrerequisites<int>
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

        public IEnumerable<AssetReferenceGameObject> GetPossibleEditorPreviews() => skins.Select(skin => skin.view).Prepend(defaultView);

        /// <summary>0 is the look without a skin.</summary>
        public AssetReferenceGameObject GetEditorPreview(int index) => index < 1 ? defaultView : skins[index - 1].view;
    }

    /// <summary>While nothing is built; the main view when unset.</summary>
    public AssetReferenceGameObject emptyView = new();

    [NamedAfterRecord]
    public AssetReferenceGameObject mainView = new();

    public SkinGroup[] skinGroups = [];
    public SoundEntityData? sounds;

    public IEnumerable<CitySlotSkinData> SlotSkins => skinGroups.SelectMany(group => group.skins);

    public bool HasSingleSkinGroup => skinGroups.Length == 1;

    /// <summary>The group whose looks are those of the whole thing: the only one, or else the one that has the slot's own view without a skin. -1 when only parts of it have looks.</summary>
    public int OwnSkinGroup => HasSingleSkinGroup ? 0 : Array.FindIndex(skinGroups, group => group.slotViewAsDefault);

    /// <summary>The kind of place on which it stands.</summary>
    public abstract Type InstanceType { get; }

    /// <summary>The position of the group that takes the skin.</summary>
    /// <exception cref="InvalidOperationException">No group takes it.</exception>
    public int GetGroupForSkin(CitySlotSkinData skin) =>
        skinGroups.Select((group, index) => (group, index)).First(entry => entry.group.skins.Contains(skin)).index;

    /// <summary>What the player lacks to raise it from that level.</summary>
    public virtual Requirement? GetRequirement(int level) => null;

    public virtual IEnumerable<AssetReferenceGameObject> GetPossibleEditorPreviews() => [emptyView, mainView];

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
        bool hasDefault = false, hasArea = false;
        foreach (var group in skinGroups)
        {
            if (group.slotViewAsDefault && hasDefault)
                result.Invalid("skinGroup", "Можно привязать только одну группу скинов к вьюшке слота");
            if (!group.slotViewAsDefault && group.defaultView.IsNull())
                result.NullRef("skinGroup", "Не задана дефолтная вьюха для группы " + group.name);
            if (group.hasAreaDependence && hasArea)
                result.Invalid(nameof(skinGroups), "Has more than one addiction from area.");
            if (group.skins.Contains(null))
                result.NullRef("skinGroup", group.name);
            hasDefault |= group.slotViewAsDefault;
            hasArea |= group.hasAreaDependence;
        }
    }
}
