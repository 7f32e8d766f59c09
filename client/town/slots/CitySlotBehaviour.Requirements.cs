namespace Corvane.Town;

// What the player needs for building on the lot and for each upgrade: a level or population, for example, and certain levels of other buildings.
public abstract partial class CitySlotBehaviour
{
    static readonly Lkey<LString, int> SlotDependencyText = "[0] level [1]";

    /// <summary>The progress for which <see cref="Missing"/> was computed, or null before the first time.</summary>
    Progress? _missingFor;

    /// <summary>The progress of the player and of the building. Must include everything on which the requirements of lots can depend.</summary>
    readonly record struct Progress(int PlayerLevel, int Population, int Prosperity, int BuildingLevel, bool HasReadTale);

    /// <summary>Whether the next level can't be built yet, because a requirement is unmet or another building must reach a higher level first.</summary>
    public bool AnyRequirements => Missing is not null || Dependences.Length > 0 && GetActiveDependencies().Any();

    /// <summary>The unmet requirement for the next level, or null. It is cached until the player's progress changes, because signs read it often.</summary>
    public Requirement? Missing
    {
        get
        {
            var progress = GetProgress();
            if (_missingFor != progress)
                (_missingFor, field) = (progress, GetRequirement());
            return field;
        }
    }

    /// <summary>The buildings that must reach a certain level first, whether or not they have.</summary>
    SlotDependence[] Dependences => field ??= Array.ConvertAll(sceneSlot.dependence, dependence => new SlotDependence(dependence));

    /// <summary>Whether the lot is invisible until other buildings have reached their levels.</summary>
    /// <remarks>Compares the saved levels. <see cref="GetActiveDependencies"/> compares the visible ones, which are higher in locked districts.</remarks>
    bool IsHiddenByDependence => sceneSlot.hideIfAnyDependence && Array.Exists(sceneSlot.dependence, dependence =>
        // Lots have negative ids. Looking for another id would throw an exception.
        dependence.sceneId < SceneId.None
        && PlayerCity.InstanceReadonly.slots[dependence.sceneId] is { } other
        && (other.IsLockedByDependence || other.buildingLevel < dependence.level));

    /// <summary>Returns the same as <see cref="Missing"/>, but as a new object, to which the caller may add other requirements.</summary>
    public Requirement? GetRequirement() => profileSlot.GetRequirement();

    /// <summary>Returns the buildings that must reach a higher level before the player can build on this lot.</summary>
    public IEnumerable<SlotDependence> GetActiveDependencies() => Dependences.Where(dependence => dependence.IsUnmet);

    /// <summary>Returns everything that the player needs before the next level can be built, as one requirement. Null if nothing is missing.</summary>
    public Requirement? GetRequirementWithDependencies()
    {
        var requirement = GetRequirement();
        foreach (var dependence in GetActiveDependencies())
            requirement += Requirement.Fixed(SlotDependencyText[dependence.Slot!.slotData.caption, dependence.Level]);
        return requirement;
    }

    Progress GetProgress()
    {
        var city = PlayerCity.InstanceReadonly;
        bool hasReadTale = sceneSlot.requiredTale.ToVariant() is not { } tale || Tales.InstanceReadonly.IsComplete(tale);
        return new(Inventory.InstanceReadonly.level, city.population, city.prosperity, profileSlot.buildingLevel, hasReadTale);
    }
}
