namespace Corvane.Modules;

// How many ships the player can have, and what the next ones cost. The request that buys one is in Cargoport.Requests.cs.
public sealed partial class Cargoport
{
    /// <summary>The highest number of ships that the player can have at the current level.</summary>
    public int MaxShipsOnLevel => IntMath.Truncate(Config.shipsCountByLevel.Current);

    /// <summary>The highest number of ships that a player can ever have.</summary>
    public int MaxShips => IntMath.Truncate(Config.shipsCountByLevel.items.LastOrDefault().value);

    /// <summary>Whether the player's level allows another ship.</summary>
    public bool CanBuy => CurrentShipCount < MaxShipsOnLevel;

    /// <summary>Whether the player can get another ship now or at a higher level.</summary>
    public bool CanHaveMore => CurrentShipCount < MaxShips;

    /// <summary>Returns the price of the next ship. Ships that the configuration doesn't list are free.</summary>
    public CargoportConfig.ShipCost GetNextShipCost() => Config.shipCost.GetOrDefault(shipsBought, new() { cost = [] });

    /// <summary>Returns the next player level that allows more ships, or 0 if there is none.</summary>
    public int GetNextUnlockLevel() =>
        Config.shipsCountByLevel.items.FirstOrDefault(row => row.level > Inventory.InstanceReadonly.level).level;

    /// <summary>Adds the prices of the ships that the player could buy now.</summary>
    public void CalculateDeficit(Dictionary<DeficitSourceType, ItemStackCollection> deficit)
    {
        var missing = deficit.GetValueOrDefault(DeficitSourceType.Ships);
        if (CanBuy)
        {
            // The first ship comes with the port, so the prices begin with the second one.
            int allowedPrices = MaxShipsOnLevel - 1;
            // Ships can only be bought in this order. So a ship that the player can't buy yet also blocks those after it.
            foreach (var ship in Config.shipCost.Take(shipsBought..allowedPrices).TakeWhile(ship => !NeedsTale(ship)))
                missing.Add(ship.cost);
        }
        // The collection is a value type, so the dictionary doesn't contain the changes yet.
        deficit[DeficitSourceType.Ships] = missing;
    }

    /// <summary>Returns whether the player must finish a tale before buying the ship.</summary>
    static bool NeedsTale(CargoportConfig.ShipCost ship) => ship.GetRequirement()?.GetRequirementByType(Requirement.Type.Tale) is not null;
}
