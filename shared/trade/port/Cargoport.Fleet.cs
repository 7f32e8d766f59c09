namespace Corvane.Modules;

// Gives the player the ships, and each ship its next order. Orders are generated in Cargoport.Orders.cs.
public sealed partial class Cargoport : IModuleValidate,
    IServerEventObserver<PlayerCity.UnlockDistrictEvent>, IServerEventObserver<PlayerCity.UpgradeBuildingEvent>
{
    /// <summary>The number of ships that belong to the player. <see cref="ships"/> contains fewer until <see cref="TryUpdateShips"/> is called.</summary>
    public int CurrentShipCount => shipsBought + (int)Config.shipsCountByLevel.starting;

    /// <summary>Whether <see cref="TryUpdateShips"/> has something to do. After a login, the server then calls it.</summary>
    public bool NeedValidate => IsOpen && (ships?.Length != CurrentShipCount || ships.Any(NeedsOrder));

    /// <summary>Whether the player has the port. Once it has ships, its building isn't checked any more.</summary>
    bool IsOpen => ships != null || CheckDependency();

    public void Validate(bool reconnecting) => TryUpdateShips();

    /// <summary>Adds the ships that the player owns but that <see cref="ships"/> doesn't contain yet, and gives orders to all ships that need one.</summary>
    /// <returns>False if the player doesn't have the port.</returns>
    public bool TryUpdateShips()
    {
        if (!IsOpen)
            return false;
        var fleet = ships ?? [];
        Array.Resize(ref fleet, CurrentShipCount);
        ships = fleet;
        for (int i = 0; i < fleet.Length; i++)
            if (NeedsOrder(fleet[i]))
                fleet[i] = GetNextOrder();
        return true;
    }

    /// <summary>Returns whether the port's building is built.</summary>
    public static bool CheckDependency() => Config.requireBuilding.ToVariant() is not { } building
        || PlayerCity.InstanceReadonly.slots.GetAllByData(building).FirstOrDefault().slot is { UnlockedAndBuilt: true };

    /// <summary>Returns whether a ship is new, or its awards have been unloaded.</summary>
    static bool NeedsOrder(CargoportShip? ship) => ship is null or { AwardDone: true };

    // A new district or building can open the port. The result of these methods only means that the ships may have changed.

    bool IServerEventObserver<PlayerCity.UnlockDistrictEvent>.Event(PlayerCity.UnlockDistrictEvent data) => TryUpdateShips();

    bool IServerEventObserver<PlayerCity.UpgradeBuildingEvent>.Event(PlayerCity.UpgradeBuildingEvent data) => TryUpdateShips();
}
