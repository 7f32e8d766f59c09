using Corvane.Story;

namespace Corvane.Streets;

// Finds room for vehicles that appear, or makes room for those that mustn't wait. All vehicles belong to _movables, which is in the main part.
public sealed partial class GameSceneTraffic
{
    /// <summary>The buffer of <see cref="FindOthers"/>. It is shared, because the search runs in every frame. Further colliders are ignored.</summary>
    readonly Collider?[] _inTheWay = new Collider?[4];

    /// <summary>Removes all vehicles from the place where another one is about to appear.</summary>
    internal void ClearPosition(TrafficBehaviour vehicle, Vector3 position, Vector3 direction)
    {
        // In world units. Vehicles that are so near would reach the place before the other one is visible.
        const float Around = .5f;
        foreach (var collider in FindOthers(vehicle, position, Rotation.Look(direction), Around))
            if (collider!.Object.GetAbove<TrafficBehaviour>() is { } other && other != vehicle)
                other.StopMove().Forget();
    }

    /// <summary>Removes all vehicles from the first part of a path. The task completes when they have disappeared.</summary>
    public Task ClearPath(IReadOnlyList<Vector3> path, float length) => Task.WhenAll(
        _movables!.Object.AllBelow<TrafficBehaviour>()
            .ToArray()
            .Where(vehicle => IsOn(path, length, vehicle.Object.WorldPosition))
            .Select(vehicle => vehicle.StopMove()));

    /// <summary>Returns whether a position is on the first part of a path.</summary>
    static bool IsOn(IReadOnlyList<Vector3> path, float length, Vector3 position)
    {
        const float HalfLane = .4f;
        for (int i = 1; i < path.Count && length > 0; i++)
        {
            var step = path[i] - path[i - 1];
            float size = step.Length();
            if (size == 0)
                continue;
            float along = Math.Clamp(Vector3.Dot(position - path[i - 1], step / size), 0, MathF.Min(size, length));
            if (Vector3.Distance(position, path[i - 1] + step * (along / size)) < HalfLane)
                return true;
            length -= size;
        }
        return false;
    }

    /// <summary>Waits until there is enough space for a vehicle, and puts it there. Returns false if the vehicle was removed in the meantime.</summary>
    async Task<bool> WaitForRoom(MovableEntityBehaviour vehicle, Vector3 position, Vector3 direction)
    {
        while (IsThere(vehicle))
        {
            if (!Scenario.IsLetterboxActive && TryPlace(vehicle, position, direction))
                return true;
            await 0f;
        }
        return false;
    }

    /// <summary>Moves a vehicle to a position if there is enough space. The vehicle must be hidden; otherwise, it would be in its own way.</summary>
    bool TryPlace(MovableEntityBehaviour vehicle, Vector3 position, Vector3 direction)
    {
        var rotation = Rotation.Look(direction);
        if (!FindOthers(vehicle, position, rotation).IsEmpty)
            return false;
        vehicle.Object.WorldPosition = position;
        vehicle.Object.WorldRotation = rotation;
        return true;
    }

    /// <summary>Returns the colliders of vehicles and roadblocks where a vehicle needs space. They are only valid until the next call.</summary>
    /// <remarks>Also looks some world units <paramref name="around"/> the vehicle. Unless the vehicle is hidden, it can find itself.</remarks>
    ReadOnlySpan<Collider?> FindOthers(MovableEntityBehaviour vehicle, Vector3 position, Quaternion rotation, float around = 0)
    {
        var middle = position + Vector3.Transform(vehicle.Bounds.Center, rotation);
        var size = vehicle.Bounds.Size + new Vector3(0, 0, 2 * around);
        int count = App.Picking.Overlap(middle, size, rotation, _inTheWay, ColliderMask);
        return _inTheWay.AsSpan(0, count);
    }
}
