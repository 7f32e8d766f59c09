using Corvane.Modules;

namespace Corvane;

/// <summary>What the player has made of one slot of the city.</summary>
[SharedSerializable]
public class PlayerCitySlot : IHasPrerequisites
{
    public SceneId sceneId { get; internal set; }

    /// <summary>The slot's configuration, which also names its class.</summary>
    public ItemId sceneData { get; internal set; }

    /// <summary>Old profiles had a single skin here; it is only read.</summary>
    public ItemId skin { get; internal set; }

    /// <summary>The chosen skin of each group; none where a group has its own look.</summary>
    public List<ItemId> skins { get; internal set; } = [];

    /// <summary>Length of the running build, zero when there is none.</summary>
    public Duration buildDuration { get; internal set; }

    /// <summary>None when the configuration no longer has the slot.</summary>
    public CitySlotInstanceData? SceneData => GameData.As<CitySlotInstanceData>(sceneData);

    public CitySlotData? data => SceneData?.SlotData;

    public virtual int population => 0;

    /// <summary>The people whom the next level brings.</summary>
    public virtual int additionalPopulation => 0;

    public virtual int prosperity => 0;

    public virtual int buildingLevel => 0;

    /// <summary>There is something to see and to use.</summary>
    public virtual bool IsBuilt => false;

    /// <summary>And nothing stands in the way of its next level.</summary>
    public bool UnlockedAndBuilt => Unlocked && IsBuilt;

    /// <summary>It stands in an open district, whatever its next level waits for.</summary>
    public bool CanWearSkins => IsBuilt && SceneData is { } place && IsInOpenDistrict(place);

    public virtual bool BuildInProgress => false;

    /// <summary>Of the next level, before perks.</summary>
    public virtual Duration BaseBuildDuration => Duration.Zero;

    public bool Unlocked => SceneData is { } place && IsInOpenDistrict(place) && !IsLockedByDependence && GetRequirement() == null;

    /// <summary>Another slot has to be built up first.</summary>
    public bool IsLockedByDependence => SceneData?.dependence.Any(other =>
        (PlayerCity.InstanceReadonly.slots[other.sceneId]?.buildingLevel ?? 0) < Math.Max(other.level, 1)) ?? false;

    public bool CanChangeSkin => GetCurrentSkins().Any(current => current.removable);

    /// <summary>What the player lacks for the next level.</summary>
    public Requirement? GetRequirement() => SceneData?.GetRequirement(buildingLevel);

    public void MustBeUnlocked()
    {
        if (SceneData is not { } place)
            throw new AssertionException("Deleted slot");
        if (!IsInOpenDistrict(place))
            RequestBase.Fail("District locked");
        if (IsLockedByDependence)
            RequestBase.Fail("Slot dependency fail");
        SharedUtils.MustBeSatisfied(GetRequirement());
    }

    public Duration GetBuildDuration() =>
        Duration.Max(Duration.Seconds(Perks.ApplyPerk(PerkType.BuildDuration, BaseBuildDuration.value)), Duration.Zero);

    /// <summary>Builds an empty slot up at once.</summary>
    public virtual void BuildInitial(int level) => ResetInternal();

    /// <summary>Back to an empty slot.</summary>
    public virtual void Reset() => ResetInternal();

    public CitySlotSkinData? GetSkinData(int index) => GetSkinData(skins.At(index));

    public static CitySlotSkinData? GetSkinData(ItemId id) => GameData.Get<CitySlotSkinData>(id);

    public IEnumerable<CitySlotSkinData> GetCurrentSkins() => skins.Select(GetSkinData).OfType<CitySlotSkinData>();

    /// <summary>Puts a skin from the wallet on the slot, and the one it replaces back.</summary>
    /// <param name="newSkin">None takes the skin off.</param>
    /// <param name="index">The group of skins.</param>
    public void SetSkin(CitySlotSkinData? newSkin, int index)
    {
        if (index < 0 || index >= (data?.skinGroups.Length ?? 0))
            RequestBase.Fail($"Skin index {index} not supported by {data}");
        var info = new TransactionInfo(TransactionSource.CitySlotSetSkin, newSkin?.itemId ?? ItemId.None, (int)sceneId);
        if (newSkin != null)
        {
            if (!data!.skinGroups[index].skins.Any(offered => newSkin.Equals(offered)))
                RequestBase.Fail($"Skin {newSkin} not supported by {data}");
            Inventory.Instance.Spend(ItemStack.CitySlotSkin(newSkin, 1), info);
        }
        if (GetSkinData(index) is { } current)
        {
            if (!current.removable)
                RequestBase.Fail($"Cannot set skin {newSkin}. Slot has unremovable skin {current}");
            Inventory.Instance.Award(ItemStack.CitySlotSkin(current, 1), info);
        }
        while (skins.Count <= index)
            skins.Add(ItemId.None);
        skins[index] = newSkin?.itemId ?? ItemId.None;
        AnalyticsEvent.CitySetSkin(newSkin, sceneId).ServerTrack();
    }

    protected void ResetInternal()
    {
        skins = [];
        buildDuration = Duration.Zero;
    }

    static bool IsInOpenDistrict(CitySlotInstanceData place) => place.DistrictId <= PlayerCity.InstanceReadonly.lastDistrict;
}
