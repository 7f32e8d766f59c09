namespace Corvane;

/// <summary>Something that can be built on a lot in the town, with its models and skins.</summary>
public abstract partial class CitySlotData : GameItem, IHasPrerequisites<int>
{
    /// <summary>The model while nothing is built, or while an advertisement board waits for a reward. If empty, buildings use their main model.</summary>
    public AssetReferenceGameObject emptyView = new();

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

    public virtual IEnumerable<AssetReferenceGameObject> GetPossibleEditorPreviews() => [emptyView, mainView];

    /// <inheritdoc/>
    /// <remarks>The errors are written for the game designers, mostly in their language.</remarks>
    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        CheckSkinGroups(result);
        if (!CityData.Instance.IsOnScene(this))
        {
            // Without a lot, it can't be built yet, so its caption and model may still be missing.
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
        // Most errors of groups are listed under this name, not under that of the field.
        const string ErrorField = "skinGroup";

        var defaultGroup = Array.Find(skinGroups, group => group.slotViewAsDefault);
        var areaGroup = Array.Find(skinGroups, group => group.hasAreaDependence);
        foreach (var group in skinGroups)
        {
            // Without a skin, a group shows its own model or the building's main model. Only one group can show the latter.
            if (group.slotViewAsDefault && group != defaultGroup)
                result.Invalid(ErrorField, "Можно привязать только одну группу скинов к вьюшке слота");
            if (!group.slotViewAsDefault && group.defaultView.IsNull())
                result.NullRef(ErrorField, "Не задана дефолтная вьюха для группы " + group.name);
            // The paving of the lot can depend on the skin of only one group.
            if (group.hasAreaDependence && group != areaGroup)
                result.Invalid(nameof(skinGroups), "Has more than one addiction from area.");
            // The record of a skin may have been deleted.
            if (group.skins.Contains(null))
                result.NullRef(ErrorField, group.name);
        }
    }
}
