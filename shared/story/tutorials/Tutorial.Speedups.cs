namespace Corvane.Modules;

// What lessons hurry for nothing.
public sealed partial class Tutorial
{
    /// <summary>How many free speed-ups of each lesson the player hasn't used. They outlast it: whoever skips a lesson skips its words.</summary>
    public SpeedupCollection speedups { get; internal set; } = new();

    /// <summary>The price that a lesson sets for ending a wait: for any while it runs, and later for those that it was about.</summary>
    /// <param name="end">Of the wait.</param>
    /// <param name="cost">In cash.</param>
    public bool TryGetSpeedupCost(Timestamp end, out int cost)
    {
        var found = Array.Find(TutorialData.Instance?.customSpeedups ?? [], speedup => InProgress(speedup.id)) ?? FindGift(end);
        cost = found?.cashCost ?? 0;
        return found != null;
    }

    /// <summary>The player has ended a wait.</summary>
    internal static void UseSpeedup(Timestamp end)
    {
        if (InstanceReadonly.FindGift(end) is { } gift)
            Instance.speedups[gift.id]--;
    }

    static IEnumerable<Timestamp> GetWaits(TutorialId lesson)
    {
        var farm = GlobalConfigs.Instance.entities;
        return lesson switch
        {
            TutorialId.FirstStartCowshed => Recipes.InstanceReadonly.GetAllRecipeHosts(farm.cowshed).OfType<RecipeHostAnimals>().SelectMany(shed => shed.slots.Select(shed.GetFinishTime)),
            TutorialId.FirstStartBakery => Recipes.InstanceReadonly.GetAllRecipeHosts(farm.bakery).Select(host => host.FinishTime),
            TutorialId.FirstStartOrder => Recipes.InstanceReadonly.GetAllRecipeHosts(farm.appleTree).Select(host => host.FinishTime),
            TutorialId.Cargoport => (Cargoport.InstanceReadonly.ships ?? []).OfType<CargoportShip>().Select(ship => ship.finishTime),
            TutorialId.Hydroplane => (Hydroplanes.InstanceReadonly.planes ?? []).OfType<Hydroplanes.Plane>().Select(plane => plane.finishTime),
            _ => TutorialData.Instance.GetBuildings(lesson).Select(building => PlayerCity.InstanceReadonly.slots.GetBuilding(building, out _)?.stepTime ?? Timestamp.Null),
        };
    }

    TutorialSpeedup? FindGift(Timestamp end)
    {
        // Prices are asked for all the time, and few players have any left.
        if (!speedups.Values.Any(left => left > 0))
            return null;
        return Array.Find(TutorialData.Instance.customSpeedups, speedup => speedups[speedup.id] > 0 && GetWaits(speedup.id).Contains(end));
    }

    public sealed class SpeedupCollection : EnumStringCollection<TutorialId, int>;
}
