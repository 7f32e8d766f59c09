using Corvane.Modules;

namespace Corvane;

/// <summary>One lot in the player's town: what is built there, and what the next level requires.</summary>
/// <remarks>
/// Each kind of lot has a derived class, such as <see cref="PlayerCitySlotBuilding"/>, which stores the level and the running construction. Only lots that an
/// update has removed from the game are instances of this class itself.
/// </remarks>
[SharedSerializable]
public partial class PlayerCitySlot : IHasPrerequisites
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

    public virtual bool BuildInProgress => false;

    /// <summary>The duration of the next upgrade, without the perks of the season that can shorten it.</summary>
    public virtual Duration BaseBuildDuration => Duration.Zero;

    /// <summary>Whether the lot's district is unlocked and all requirements for the next level are met. The price doesn't matter.</summary>
    public bool Unlocked => SceneData is { } lot && IsInOpenDistrict(lot) && !IsLockedByDependence && GetRequirement() == null;

    /// <summary>Whether another lot must first reach a certain level.</summary>
    public bool IsLockedByDependence => SceneData?.dependence.Any(other =>
        (PlayerCity.InstanceReadonly.slots[other.sceneId]?.buildingLevel ?? 0) < Math.Max(other.level, 1)) ?? false;

    /// <summary>Returns the unmet requirement for the next level, or null.</summary>
    public Requirement? GetRequirement() => SceneData?.GetRequirement(buildingLevel);

    /// <summary>Fails the request if the lot isn't <see cref="Unlocked"/>. The exception contains the reason.</summary>
    public void MustBeUnlocked()
    {
        var lot = SceneData;
        if (lot == null)
            RequestBase.Fail("Deleted slot");
        if (!IsInOpenDistrict(lot))
            RequestBase.Fail("District locked");
        if (IsLockedByDependence)
            RequestBase.Fail("Slot dependency fail");
        SharedUtils.MustBeSatisfied(GetRequirement());
    }

    /// <summary>Returns the duration of the next upgrade for the player, including perks.</summary>
    public Duration GetBuildDuration() =>
        Duration.Max(Duration.Seconds(Perks.ApplyPerk(PerkType.BuildDuration, BaseBuildDuration.value)), Duration.Zero);

    /// <summary>Builds the given level at once and for free, for example in a new district. Does nothing if something is already built.</summary>
    /// <remarks>Derived classes override this if something can be built on their lots.</remarks>
    public virtual void BuildInitial(int level) => ResetInternal();

    /// <summary>Removes everything that is built on the lot. Derived classes also reset their own state.</summary>
    public virtual void Reset() => ResetInternal();

    /// <summary>Removes the skins, and sets <see cref="buildDuration"/> to zero.</summary>
    protected void ResetInternal()
    {
        skins = [];
        buildDuration = Duration.Zero;
    }

    static bool IsInOpenDistrict(CitySlotInstanceData lot) => lot.DistrictId <= PlayerCity.InstanceReadonly.lastDistrict;
}
