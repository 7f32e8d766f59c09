namespace Corvane.Town;

// What the player needs for building on the lot and for each upgrade: a level or population, for example, and certain levels of other buildings.
public abstract partial class CitySlotBehaviour
{
    static readonly Lkey<LString, int> SlotDependencyText = "[0] level [1]";

    /// <summary>The progress for which <see cref="Missing"/> was found, or null before the first time.</summary>
    Progress? _missingFor;

    /// <summary>Everything on which the result of <see cref="CitySlotInstanceData.GetRequirement"/> depends.</summary>
    readonly record struct Progress(int PlayerLevel, int Population, int Prosperity, int BuildingLevel, bool HasReadTale);

    /// <summary>The unmet requirement for the next level, or null. Doesn't include other buildings.</summary>
    /// <remarks>Cached until the player's progress changes, because many lots read it after each change of the inventory.</remarks>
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

    /// <summary>Whether the next level can't be built yet, because of an unmet requirement or another building.</summary>
    public bool AnyRequirements => Missing is not null || GetActiveDependencies().Any();

    /// <summary>Whether the lot is invisible until other buildings have reached their levels.</summary>
    bool IsHiddenByDependence => sceneSlot.hideIfAnyDependence && Array.Exists(Dependences, other => other.HidesLot);

    /// <summary>The buildings that must reach a certain level first, whether or not they have.</summary>
    SlotDependence[] Dependences => field ??= Array.ConvertAll(sceneSlot.dependence, dependence => new SlotDependence(dependence));

    /// <summary>Returns the buildings that must reach a higher level before the player can build on this lot.</summary>
    public IEnumerable<SlotDependence> GetActiveDependencies() => Dependences.Where(other => other.IsUnmet);

    /// <summary>Returns the same as <see cref="Missing"/>, but as a new object, to which the caller may add other requirements.</summary>
    public Requirement? GetRequirement() => profileSlot.GetRequirement();

    /// <summary>Returns everything that the player needs before the next level can be built, as one requirement. Null if nothing is missing.</summary>
    public Requirement? GetRequirementWithDependencies()
    {
        var requirement = GetRequirement();
        foreach (var other in GetActiveDependencies())
            requirement += Requirement.Fixed(SlotDependencyText[other.Slot!.slotData.caption, other.Level]);
        return requirement;
    }

    Progress GetProgress()
    {
        var city = PlayerCity.InstanceReadonly;
        bool hasReadTale = sceneSlot.requiredTale.ToVariant() is not { } tale || Tales.InstanceReadonly.IsComplete(tale);
        return new(Inventory.InstanceReadonly.level, city.population, city.prosperity, profileSlot.buildingLevel, hasReadTale);
    }
}
