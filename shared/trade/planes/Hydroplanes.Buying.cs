namespace Corvane.Modules;

// How many planes the player has and can buy. The request that buys one is in Hydroplanes.PlaneRequests.cs.
public sealed partial class Hydroplanes
{
    /// <summary>The highest number of planes that the player can have at the current level.</summary>
    public int MaxPlanesOnLevel => IntMath.Truncate(Config.planesCountByLevel.Current);

    /// <summary>The highest number of planes that a player can ever have.</summary>
    public int MaxPlanes => (int)(Config.planesCountByLevel.items.LastOrDefault().value);

    public int CurrentPlaneCount => planes?.Length ?? 0;

    /// <summary>Whether the player's level allows another plane.</summary>
    public bool CanBuy => CurrentPlaneCount < MaxPlanesOnLevel;

    /// <summary>Whether the player can get another plane now or at a higher level.</summary>
    public bool CanHaveMore => CurrentPlaneCount < MaxPlanes;

    /// <summary>The number of planes that belong to the player. <see cref="planes"/> contains fewer until it is updated.</summary>
    int PlaneCount => planesBought + (int)Config.planesCountByLevel.starting;

    /// <summary>Returns the next player level that allows more planes. If there is none, returns the last level that allowed more.</summary>
    public int GetNextRequiredLevel()
    {
        int level = Inventory.InstanceReadonly.level;
        var rows = Config.planesCountByLevel.items;
        foreach (var row in rows)
            if (row.level > level)
                return row.level;
        return rows.LastOrDefault().level;
    }

    public HydroplaneData.PlaneCost GetNextPlaneCost() => Config.planeCosts.GetClamped(planesBought);

    /// <summary>Adds the prices of the planes that the player could buy now.</summary>
    public void CalculateDeficit(Dictionary<DeficitSourceType, ItemStackCollection> deficit)
    {
        var missing = deficit.GetValueOrDefault(DeficitSourceType.Hydroplanes);
        if (Inventory.InstanceReadonly.level >= Config.Level && CanBuy)
        {
            // The first plane comes with the pier, so there is one price less than planes.
            int buyable = Math.Min(Config.planeCosts.Length, MaxPlanesOnLevel - 1);
            for (int i = planesBought; i < buyable; i++)
                missing.Add(Config.planeCosts[i].cost);
        }
        deficit[DeficitSourceType.Hydroplanes] = missing;
    }
}
