namespace Corvane.Modules;

// Queries about the objects on the farm.
public sealed partial class PlayerMap
{
    /// <summary>Returns the building whose construction step ends first, or None if no construction is running.</summary>
    /// <remarks>That is the cheapest one to finish now, because the price depends on the remaining time.</remarks>
    public static SceneId FindCheapestSpeedUp()
    {
        var first = SceneId.None;
        var firstTime = Timestamp.Maximum;
        foreach (var (key, entity) in InstanceReadonly.objects)
            if (entity is PlayerBuilding { stepTime: { IsActive: true } time } && time < firstTime)
                (first, firstTime) = (key, time);
        return first;
    }

    /// <summary>Returns whether the farm contains an object of this kind. Buildings count only if they are finished.</summary>
    public bool HaveEntity(ItemId id) =>
        objects.GetAllEntityById(id).Any(pair => pair.Value is not PlayerBuilding { IsBuilt: false });

    /// <summary>Returns whether the farm contains a finished building or a decoration of this kind.</summary>
    public bool HaveBuildingEntity(ItemId id) =>
        objects.GetAllEntityById(id).Any(pair => pair.Value is PlayerBuilding { IsBuilt: true });
}
