using Corvane.Town;

namespace Corvane.Streets;

// Drives the cars between random buildings. Bicycles follow the same rules, so they count as cars here.
public sealed partial class GameSceneTraffic
{
    sealed record Trip(CitySlotBehaviour To, IReadOnlyList<Vector3> Path);

    /// <summary>Adds a bicycle to the traffic. The town has one bicycle for each decoration that is built.</summary>
    public void AddBicycle()
    {
        if (IsLoaded)
            AddCar(TrafficData.Instance.bicycles).Forget();
    }

    /// <summary>Drives a car between buildings until it is removed from the scene. If it disappears in a traffic jam, it starts again elsewhere.</summary>
    public async Task MoveCar(MovableEntityBehaviour car)
    {
        while (IsThere(car))
        {
            var trip = await StartAnywhere(car);
            while (trip != null)
            {
                bool hasArrived = await car.MovePath(trip.Path);
                trip = hasArrived && IsThere(car) ? await FindTrip(car, trip.To) : null;
            }
        }
    }

    async Task AddCar(MovableEntityData[] kinds) => await AddVehicle(kinds.GetVornRandomElement(Chance), MoveCar);

    /// <summary>Shows a car in front of a random building.</summary>
    /// <returns>Its first trip. Null if it can't drive anywhere from there, or if it was removed in the meantime.</returns>
    async Task<Trip?> StartAnywhere(MovableEntityBehaviour car)
    {
        var from = await SetNewFrom(car);
        var trip = from == null ? null : await FindTrip(car, from);
        if (trip == null)
            return null;
        // Another vehicle may have arrived during the search for a path.
        bool isVisible = await Appear(car, car.Object.WorldPosition, car.Object.Forward);
        return isVisible ? trip : null;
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
                // Tries another building in the next frame.
                await 0f;
            }
            else
                await 1f;
        }
        return null;
    }

    /// <summary>Finds a path to a random building. If there is none, returns null after a second, so that callers can try again immediately.</summary>
    async Task<Trip?> FindTrip(MovableEntityBehaviour car, CitySlotBehaviour from)
    {
        // Several tries are needed, because the streets can consist of unconnected parts.
        const int MostTries = 10;
        CitySlotBehaviour[] houses = [.. GetDestinations().Where(house => house != from)];
        for (int i = 0; i < MostTries && houses.Length > 0; i++)
        {
            var to = houses.GetVornRandomElement(Chance);
            var path = await _movables!.GetPath(car.MoveType, from, to);
            if (path.Count > 0)
                return new(to, path);
        }
        await 1f;
        return null;
    }

    /// <summary>Returns the lots to which cars can drive, with or without a building. Empty during a restart, when there is no profile.</summary>
    IEnumerable<CityBuildingBehaviour> GetDestinations() => Profile.current == null ? [] :
        _city!.GetSlots<CityBuildingBehaviour>().Where(house => house.Interactable && !TrafficData.Instance.IsSkipSlot(house.sceneId));
}
