namespace Corvane.Modules;

// Speed-ups for which a tutorial sets the price, usually free ones.
public sealed partial class Tutorial
{
    /// <summary>How many speed-ups remain at each tutorial's special price. Kept after the tutorial, so that players who skipped it can use them.</summary>
    public SpeedupCollection speedups { get; internal set; } = new();

    /// <summary>The prices that tutorials set. Empty if the game data contains no tutorials.</summary>
    static TutorialSpeedup[] SpecialPrices => TutorialData.Instance?.customSpeedups ?? [];

    /// <summary>Returns whether a tutorial sets the price for finishing something at once, such as a construction or a recipe.</summary>
    /// <remarks>
    /// A running tutorial sets the price of all speed-ups. A tutorial that has ended sets it only for the buildings, ships or planes that the
    /// tutorial was about, until its speed-ups are used up. Anything else that ends in the same second can't be told apart, so it has the same price.
    /// </remarks>
    /// <param name="end">The time at which the construction, recipe or journey would end. It also identifies the building, ship or plane.</param>
    /// <param name="cost">The price in diamonds.</param>
    public bool TryGetSpeedupCost(Timestamp end, out int cost)
    {
        var running = Array.Find(SpecialPrices, speedup => InProgress(speedup.id));
        var found = running ?? FindUnusedSpeedup(end);
        cost = found?.cashCost ?? 0;
        return found != null;
    }

    /// <summary>Uses up one of the remaining <see cref="speedups"/>, if a tutorial has any for this construction, recipe or journey.</summary>
    /// <param name="end">The time at which the construction, recipe or journey would have ended. The caller must change it only afterwards.</param>
    internal static void UseSpeedup(Timestamp end)
    {
        if (InstanceReadonly.FindUnusedSpeedup(end) is { } unused)
            Instance.speedups[unused.id]--;
    }

    /// <summary>Returns the end times of everything that the player can speed up in a tutorial.</summary>
    static IEnumerable<Timestamp> GetEndTimes(TutorialId id)
    {
        var farm = GlobalConfigs.Instance.entities;
        return id switch
        {
            TutorialId.FirstStartCowshed => Recipes.InstanceReadonly.GetAllRecipeHosts(farm.cowshed).OfType<RecipeHostAnimals>()
                .SelectMany(shed => shed.slots.Select(shed.GetFinishTime)),
            TutorialId.FirstStartBakery => Recipes.InstanceReadonly.GetAllRecipeHosts(farm.bakery).Select(host => host.FinishTime),
            // The player speeds up the apple tree to get apples for the first order.
            TutorialId.FirstStartOrder => Recipes.InstanceReadonly.GetAllRecipeHosts(farm.appleTree).Select(host => host.FinishTime),
            TutorialId.Cargoport => (Cargoport.InstanceReadonly.ships ?? []).OfType<CargoportShip>().Select(ship => ship.finishTime),
            TutorialId.Hydroplane => (Hydroplanes.InstanceReadonly.planes ?? []).OfType<Hydroplanes.Plane>().Select(plane => plane.finishTime),
            // The configuration names the buildings of the town that a tutorial is about.
            _ => TutorialData.Instance.GetBuildings(id)
                .Select(building => PlayerCity.InstanceReadonly.slots.GetBuilding(building, out _)?.stepTime ?? Timestamp.Null),
        };
    }

    /// <summary>Returns the remaining speed-up of a tutorial that was about the construction, recipe or journey with this end, or null.</summary>
    TutorialSpeedup? FindUnusedSpeedup(Timestamp end)
    {
        // Prices are read very often, and few players have any of these speed-ups left.
        if (!speedups.Values.Any(left => left > 0))
            return null;
        return Array.Find(SpecialPrices, speedup => speedups[speedup.id] > 0 && GetEndTimes(speedup.id).Contains(end));
    }

    public sealed class SpeedupCollection : EnumStringCollection<TutorialId, int>;
}
