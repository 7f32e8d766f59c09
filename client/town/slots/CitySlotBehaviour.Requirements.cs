namespace Corvane.Town;

// What the player must do before building on the lot: reach a level, for example, or upgrade other buildings, which are the lot's dependencies.
public abstract partial class CitySlotBehaviour
{
    static readonly Lkey<LString, int> SlotDependencyText = "[0] level [1]";

    /// <summary>The buildings in the lot's record that must reach a certain level. Set by <see cref="Setup"/>.</summary>
    SlotDependence[] _dependences = [];

    /// <summary>The cached value of <see cref="Missing"/>, and the progress for which it was computed.</summary>
    Requirement? _missing;
    Progress _missingFor;

    /// <summary>The progress of the player and of the building. Must include everything on which the requirements of lots can depend.</summary>
    readonly record struct Progress(int PlayerLevel, int Population, int Prosperity, int BuildingLevel, bool HasReadTale);

    /// <summary>Whether the next level can't be built yet, because a requirement is unmet or another building must reach a higher level first.</summary>
    public bool AnyRequirements => Missing is not null || _dependences.Length > 0 && GetActiveDependencies().Any();

    /// <summary>The unmet requirement for the next level, or null. It is cached until the player's progress changes, because signs read it often.</summary>
    public Requirement? Missing
    {
        get
        {
            var city = PlayerCity.InstanceReadonly;
            bool hasReadTale = sceneSlot.requiredTale.ToVariant() is not { } tale || Tales.InstanceReadonly.IsComplete(tale);
            var progress = new Progress(Inventory.InstanceReadonly.level, city.population, city.prosperity, profileSlot.buildingLevel, hasReadTale);
            if (_missingFor != progress)
                (_missingFor, _missing) = (progress, GetRequirement());
            return _missing;
        }
    }

    /// <summary>Returns the same as <see cref="Missing"/>, but as a new object, to which the caller may add other requirements.</summary>
    public Requirement? GetRequirement() => profileSlot.GetRequirement();

    /// <summary>Returns the buildings that must reach a higher level before the player can build on this lot.</summary>
    public IEnumerable<SlotDependence> GetActiveDependencies() =>
        _dependences.Where(dependence => dependence.Slot is { } building && building.clientLevel < Math.Max(dependence.Level, 1));

    public Requirement? GetRequirementWithDependencies()
    {
        var requirement = GetRequirement();
        foreach (var dependence in GetActiveDependencies())
            requirement += Requirement.Fixed(SlotDependencyText[dependence.Slot!.slotData.caption, dependence.Level]);
        return requirement;
    }

    /// <summary>Returns whether another building must first reach a higher level, or be unlocked itself. Some lots are hidden until then.</summary>
    /// <remarks>Uses the saved levels. <see cref="GetActiveDependencies"/> uses the visible ones, which are higher in locked districts.</remarks>
    bool IsAnyDependenceOpen() => Array.Exists(sceneSlot.dependence, dependence =>
        // Lots have negative ids. Looking for another id would throw an exception.
        dependence.sceneId < SceneId.None
        && PlayerCity.InstanceReadonly.slots[dependence.sceneId] is { } other
        && (other.IsLockedByDependence || other.buildingLevel < dependence.level));
}
