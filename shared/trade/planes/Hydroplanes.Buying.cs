namespace Corvane.Modules;

// How many planes the player can have, and what the next ones cost. The request that buys one is in Hydroplanes.PlaneRequests.cs.
public sealed partial class Hydroplanes
{
    /// <summary>The number of <see cref="planes"/>. 0 before the pier is built.</summary>
    public int CurrentPlaneCount => planes?.Length ?? 0;

    /// <summary>The highest number of planes that the player can have at the current level.</summary>
    public int MaxPlanesOnLevel => IntMath.Truncate(Config.planesCountByLevel.Current);

    /// <summary>The highest number of planes that a player can ever have.</summary>
    public int MaxPlanes => IntMath.Truncate(Config.planesCountByLevel.items.LastOrDefault().value);

    /// <summary>Whether the player's level allows another plane.</summary>
    public bool CanBuy => CurrentPlaneCount < MaxPlanesOnLevel;

    /// <summary>Whether the player can get another plane now or at a higher level.</summary>
    public bool CanHaveMore => CurrentPlaneCount < MaxPlanes;

    /// <summary>Returns the next player level that allows more planes. If there is none, returns the last level that allowed more.</summary>
    public int GetNextRequiredLevel()
    {
        var rows = Config.planesCountByLevel.items;
        return rows.FirstOrDefault(row => row.level > Inventory.InstanceReadonly.level, rows.LastOrDefault()).level;
    }

    /// <summary>Returns the level or population that the player lacks for the next plane. Null if it is available or all planes are bought.</summary>
    public Requirement? GetNextPlaneRequirement() =>
        CanBuy ? GetNextPlaneCost().GetRequirement() : Requirement.Level(GetNextRequiredLevel(), CompareType.GreaterOrEqual);

    /// <summary>Returns the price of the next plane. Planes for which the configuration has no price cost as much as the last one that has.</summary>
    public HydroplaneData.PlaneCost GetNextPlaneCost() => Config.planeCosts.GetClamped(planesBought);

    /// <summary>Adds the prices of the planes that the player's level allows, even if the population is too low for them.</summary>
    public void CalculateDeficit(Dictionary<DeficitSourceType, ItemStackCollection> deficit)
    {
        var missing = deficit.GetValueOrDefault(DeficitSourceType.Hydroplanes);
        bool isPierAvailable = Inventory.InstanceReadonly.level >= Config.Level;
        if (isPierAvailable && CanBuy)
        {
            // The first plane comes with the pier, so the prices begin with the second one.
            int allowedPrices = MaxPlanesOnLevel - 1;
            foreach (var plane in Config.planeCosts.Take(planesBought..allowedPrices))
                missing.Add(plane.cost);
        }
        // The collection is a value type, so the dictionary doesn't contain the changes yet.
        deficit[DeficitSourceType.Hydroplanes] = missing;
    }
}
