namespace Corvane;

/// <summary>Something that can be built on a lot in the town, with its models and skins.</summary>
public abstract partial class CitySlotData : GameItem, IHasPrerequisites<int>
{
    /// <summary>The model while nothing is built, or while an advertisement board waits for a reward. If empty, buildings use their main model.</summary>
    public AssetReferenceGameObject emptyView = new();

    /// <summary>The model of what is built. By default, it has the same name as this record.</summary>
    [NamedAfterRecord]
    public AssetReferenceGameObject mainView = new();

    /// <summary>The parts whose appearance the player can change, each with its skins. Profiles store the skins by the index of their group.</summary>
    public SkinGroup[] skinGroups = [];

    public SoundEntityData? sounds;

    public IEnumerable<CitySlotSkinData> SlotSkins => skinGroups.SelectMany(group => group.skins);

    public bool HasSingleSkinGroup => skinGroups.Length == 1;

    /// <summary>The index of the skin group that changes the whole building, as a single group always does, or -1 if each group changes only a part.</summary>
    public int OwnSkinGroup => HasSingleSkinGroup ? 0 : Array.FindIndex(skinGroups, group => group.slotViewAsDefault);

    /// <summary>The class of the lots on which this building or decoration can be built.</summary>
    public abstract Type InstanceType { get; }

    /// <summary>Returns the index of the skin group that contains the skin.</summary>
    /// <exception cref="InvalidOperationException">No group contains the skin.</exception>
    public int GetGroupForSkin(CitySlotSkinData skin) =>
        skinGroups.Select((group, index) => (group, index)).First(entry => entry.group.skins.Contains(skin)).index;

    /// <summary>Returns the unmet requirement for an upgrade from the given level, or null.</summary>
    public virtual Requirement? GetRequirement(int level) => null;

    /// <summary>Returns the models from which previews of the town can choose. Some can be empty.</summary>
    public virtual IEnumerable<AssetReferenceGameObject> GetPossibleEditorPreviews() => [emptyView, mainView];

    /// <inheritdoc/>
    /// <remarks>The errors are for the game's designers, most of them in their language.</remarks>
    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        CheckSkinGroups(result);
        if (!CityData.Instance.IsOnScene(this))
        {
            // Without a lot, it can't be built yet, so its caption and model may still be missing.
            result.LogWarning("Не используется на сцене", Validation.Flags.Default); // "Not used in the scene"
            return;
        }
        if (caption.EmptyKey)
            result.NoLocKey(nameof(caption));
        if (mainView.IsNull())
            result.NoAsset(nameof(mainView));
    }

    void CheckSkinGroups(Validation.Result result)
    {
        // In most of these errors, the field is called "skinGroup".
        const string FieldName = "skinGroup";

        // Only one group can show the building's main model while it has no skin, and only one can determine the paving of the lot.
        var groupWithMainView = Array.Find(skinGroups, group => group.slotViewAsDefault);
        var groupWithArea = Array.Find(skinGroups, group => group.hasAreaDependence);
        foreach (var group in skinGroups)
        {
            if (group.slotViewAsDefault && group != groupWithMainView)
                result.Invalid(FieldName, "Можно привязать только одну группу скинов к вьюшке слота"); // "Only one group can have the view of the slot."
            if (!group.slotViewAsDefault && group.defaultView.IsNull())
                result.NullRef(FieldName, "Не задана дефолтная вьюха для группы " + group.name); // "No default view for the group …"
            if (group.hasAreaDependence && group != groupWithArea)
                result.Invalid(nameof(skinGroups), "Has more than one addiction from area."); // "More than one group determines the paving."
            // The record of a skin may have been deleted.
            if (group.skins.Contains(null))
                result.NullRef(FieldName, group.name);
        }
    }
}
