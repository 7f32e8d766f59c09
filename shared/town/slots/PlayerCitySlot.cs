using Corvane.Modules;

namespace Corvane;

/// <summary>The state of one lot in the player's town.</summary>
[SharedSerializable]
public class PlayerCitySlot : IHasPrerequisites
{
    public SceneId sceneId { get; internal set; }

    /// <summary>The id of the lot's record, which also determines the class of this object.</summary>
    public ItemId sceneData { get; internal set; }

    /// <summary>The single skin that older versions stored. It is only read, to convert old profiles.</summary>
    public ItemId skin { get; internal set; }

    /// <summary>The skin of each skin group, or <see cref="ItemId.None"/> for groups without a skin.</summary>
    public List<ItemId> skins { get; internal set; } = [];

    /// <summary>The total duration of the current construction. Zero if no construction is running.</summary>
    public Duration buildDuration { get; internal set; }

    /// <summary>The lot's record. Null if it no longer exists.</summary>
    public CitySlotInstanceData? SceneData => GameData.As<CitySlotInstanceData>(sceneData);

    public CitySlotData? data => SceneData?.SlotData;

    public virtual int population => 0;

    /// <summary>The population that the next level adds.</summary>
    public virtual int additionalPopulation => 0;

    public virtual int prosperity => 0;

    public virtual int buildingLevel => 0;

    /// <summary>Whether something is built on the lot.</summary>
    public virtual bool IsBuilt => false;

    /// <summary>Whether something is built on the lot and the requirements for its next level are met.</summary>
    public bool UnlockedAndBuilt => Unlocked && IsBuilt;

    /// <summary>Whether skins can be applied: something is built on the lot, and its district is unlocked.</summary>
    public bool CanWearSkins => IsBuilt && SceneData is { } lot && IsInOpenDistrict(lot);

    public virtual bool BuildInProgress => false;

    /// <summary>The duration of the next upgrade, without the perks of the season that can shorten it.</summary>
    public virtual Duration BaseBuildDuration => Duration.Zero;

    public bool Unlocked => SceneData is { } lot && IsInOpenDistrict(lot) && !IsLockedByDependence && GetRequirement() == null;

    /// <summary>Whether another lot must first reach a certain level.</summary>
    public bool IsLockedByDependence => SceneData?.dependence.Any(other =>
        (PlayerCity.InstanceReadonly.slots[other.sceneId]?.buildingLevel ?? 0) < Math.Max(other.level, 1)) ?? false;

    public bool CanChangeSkin => GetCurrentSkins().Any(current => current.removable);

    /// <summary>Returns the unmet requirement for the next level, or null.</summary>
    public Requirement? GetRequirement() => SceneData?.GetRequirement(buildingLevel);

    public void MustBeUnlocked()
    {
        if (SceneData is not { } lot)
            throw new AssertionException("Deleted slot");
        if (!IsInOpenDistrict(lot))
            RequestBase.Fail("District locked");
        if (IsLockedByDependence)
            RequestBase.Fail("Slot dependency fail");
        SharedUtils.MustBeSatisfied(GetRequirement());
    }

    public Duration GetBuildDuration() =>
        Duration.Max(Duration.Seconds(Perks.ApplyPerk(PerkType.BuildDuration, BaseBuildDuration.value)), Duration.Zero);

    /// <summary>Builds the given level at once. Does nothing if something is already built on the lot.</summary>
    /// <remarks>Derived classes build something. A lot of this class always stays empty.</remarks>
    public virtual void BuildInitial(int level) => ResetInternal();

    /// <summary>Removes everything that is built on the lot.</summary>
    public virtual void Reset() => ResetInternal();

    public CitySlotSkinData? GetSkinData(int index) => GetSkinData(skins.At(index));

    public static CitySlotSkinData? GetSkinData(ItemId id) => GameData.Get<CitySlotSkinData>(id);

    public IEnumerable<CitySlotSkinData> GetCurrentSkins() => skins.Select(GetSkinData).OfType<CitySlotSkinData>();

    /// <summary>Applies a skin from the inventory. The previous skin returns to the inventory.</summary>
    /// <param name="newSkin">The new skin. Null only removes the current one.</param>
    /// <param name="index">The index of the skin group.</param>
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
            // Also undoes the spending above.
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

    static bool IsInOpenDistrict(CitySlotInstanceData lot) => lot.DistrictId <= PlayerCity.InstanceReadonly.lastDistrict;
}
