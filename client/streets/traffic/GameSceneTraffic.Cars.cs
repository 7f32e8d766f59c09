using Corvane.Town;

namespace Corvane.Streets;

// Drives the cars and bicycles, which all follow the same rules, between random buildings.
public sealed partial class GameSceneTraffic
{
    /// <summary>Adds a bicycle to the traffic. The town has one bicycle for each decoration that is built.</summary>
    public void AddBicycle()
    {
        if (IsLoaded)
            AddVehicle(TrafficData.Instance.bicycles).Forget();
    }

    /// <summary>Drives a car from building to building until it is removed from the scene.</summary>
    public async Task MoveCar(MovableEntityBehaviour car)
    {
        CitySlotBehaviour? from = null;
        while (IsThere(car))
        {
            bool appears = from == null;
            from ??= await SetNewFrom(car);
            if (from == null)
                return;
            var (to, path) = await FindPath(car, from);
            if (to == null)
            {
                // No road leads to another destination from here, so the car appears again at another building.
                await 1f;
                from = null;
                continue;
            }
            if (appears)
            {
                // Another vehicle may have arrived during the search for a path.
                bool hasRoom = await WaitForRoom(car, car.Object.WorldPosition, car.Object.Forward);
                if (!hasRoom)
                    return;
                car.PlayFadeAnim(fadeOut: false);
            }
            bool hasArrived = await car.MovePath(path);
            from = hasArrived ? to : null;
        }
    }

    async Task AddVehicle(MovableEntityData[] kinds)
    {
        var car = await Spawn(kinds.GetVornRandomElement(Chance));
        MoveCar(car).Forget();
    }

    /// <summary>Chooses a new model for a car, and puts it in front of a random building where there is enough space. The car stays hidden.</summary>
    /// <returns>The building, or null if the car was removed in the meantime.</returns>
    async Task<CitySlotBehaviour?> SetNewFrom(MovableEntityBehaviour car)
    {
        if (car is RandomTrafficBehaviour random)
            await random.SetRandomVariant();
        while (IsThere(car))
        {
            if (GetDestinations().ToArray() is { Length: > 0 } houses)
            {
                var from = houses.GetVornRandomElement(Chance);
                var position = GameSceneMovables.GetProvider(car.MoveType).GetPathPosition(car.MoveType, from, out var direction);
                if (TryPlace(car, position, direction))
                    return from;
                await 0f;
            }
            else
                await 1f;
        }
        return null;
    }

    /// <summary>Finds a path to a random building. Tries several buildings, because the streets can consist of unconnected parts.</summary>
    async Task<(CitySlotBehaviour? to, IReadOnlyList<Vector3> path)> FindPath(MovableEntityBehaviour car, CitySlotBehaviour from)
    {
        const int MostTries = 10;
        CitySlotBehaviour[] houses = [.. GetDestinations().Where(house => house != from)];
        for (int i = 0; i < MostTries && houses.Length > 0; i++)
        {
            var to = houses.GetVornRandomElement(Chance);
            var path = await _movables!.GetPath(car.MoveType, from, to);
            if (path.Count > 0)
                return (to, path);
        }
        return (null, []);
    }

    /// <summary>Returns the buildings to which cars can drive. Empty during a restart, when there is no profile.</summary>
    IEnumerable<CityBuildingBehaviour> GetDestinations() => Profile.current == null ? [] :
        _city!.GetSlots<CityBuildingBehaviour>().Where(house => house.Interactable && !TrafficData.Instance.IsSkipSlot(house.sceneId));
}
