namespace Corvane.Modules;

// How many ships the player has and can buy. The request that buys one is in Cargoport.Requests.cs.
public sealed partial class Cargoport
{
    /// <summary>The number of ships that belong to the player. <see cref="ships"/> contains fewer until it is updated.</summary>
    public int CurrentShipCount => shipsBought + (int)Config.shipsCountByLevel.starting;

    /// <summary>The highest number of ships that the player can have at the current level.</summary>
    public int MaxShipsOnLevel => IntMath.Truncate(Config.shipsCountByLevel.Current);

    /// <summary>The highest number of ships that a player can ever have.</summary>
    public int MaxShips => (int)(Config.shipsCountByLevel.items.LastOrDefault().value);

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
            // The first ship comes with the port, so there is one price less than ships.
            int buyable = Math.Min(Config.shipCost.Length, MaxShipsOnLevel - 1);
            for (int i = shipsBought; i < buyable; i++)
            {
                var ship = Config.shipCost[i];
                // The player can't buy this ship yet, nor the more expensive ones after it.
                bool mustFinishTale = ship.GetRequirement()?.GetRequirementByType(Requirement.Type.Tale) is not null;
                if (mustFinishTale)
                    break;
                missing.Add(ship.cost);
            }
        }
        deficit[DeficitSourceType.Ships] = missing;
    }
}
