using Corvane.Story;
using Corvane.World;

namespace Corvane.Streets;

// Finds room for vehicles that appear, or makes room for those that mustn't wait.
public sealed partial class GameSceneTraffic
{
    /// <summary>Returns whether a vehicle or a roadblock touches a box in the world.</summary>
    internal static bool IsOccupied(Vector3 middle, Vector3 size, Quaternion rotation) => App.Picking.Overlaps(middle, size, rotation, ColliderMask);

    /// <summary>Makes other vehicles disappear where this one is about to appear. For the delivery scooter, which can't wait for free space.</summary>
    internal void ClearPosition(TrafficBehaviour vehicle, Vector3 position, Vector3 direction)
    {
        // The distance that other vehicles drive until the scooter is visible, in world units. So the space in front of and behind it is cleared, too.
        const float Around = .5f;
        const int MostColliders = 4; // Roadblocks count, too, although they stay.
        var rotation = Rotation.Look(direction);
        var size = vehicle.Bounds.Size + new Vector3(0, 0, 2 * Around);
        foreach (var collider in App.Picking.GetOverlaps(GetMiddle(vehicle, position, rotation), size, rotation, ColliderMask).Take(MostColliders))
            if (collider.Object.GetAbove<TrafficBehaviour>() is { } other && other != vehicle)
                other.StopMove().Forget();
    }

    /// <summary>Makes all vehicles disappear from the first part of a path, whose length is in world units. Completes when they are gone.</summary>
    public Task ClearPath(IReadOnlyList<Vector3> path, float length) => Task.WhenAll(
        _movables!.Object.AllBelow<TrafficBehaviour>().ToArray()
            .Where(vehicle => IsOn(path, length, vehicle.Object.WorldPosition))
            .Select(vehicle => vehicle.StopMove()));

    static bool IsOn(IReadOnlyList<Vector3> path, float length, Vector3 position)
    {
        const float HalfLane = .4f;
        for (int i = 1; i < path.Count && length > 0; i++)
        {
            var step = path[i] - path[i - 1];
            // The last step may be longer than the rest of the length.
            float share = MathF.Min(1, length / step.Length());
            if (CurveExtensions.DistancePointToSegment(position, path[i - 1], path[i - 1] + step * share) < HalfLane)
                return true;
            length -= step.Length();
        }
        return false;
    }

    /// <summary>Shows a hidden vehicle at a position, as soon as there is enough space and no scenario is running. Returns false if it was removed.</summary>
    async Task<bool> Appear(MovableEntityBehaviour vehicle, Vector3 position, Vector3 direction)
    {
        while (IsThere(vehicle))
        {
            if (!Scenario.IsLetterboxActive && TryPlace(vehicle, position, direction))
            {
                vehicle.PlayFadeAnim(fadeOut: false);
                return true;
            }
            await 0f; // the next frame
        }
        return false;
    }

    /// <summary>Moves a vehicle to a position if there is enough space. The vehicle must be hidden; otherwise, it would be in its own way.</summary>
    static bool TryPlace(MovableEntityBehaviour vehicle, Vector3 position, Vector3 direction)
    {
        var rotation = Rotation.Look(direction);
        if (IsOccupied(GetMiddle(vehicle, position, rotation), vehicle.Bounds.Size, rotation))
            return false;
        vehicle.Object.WorldPosition = position;
        vehicle.Object.WorldRotation = rotation;
        return true;
    }

    /// <summary>Returns the centre of a vehicle at this position. The position itself is below it, on the ground.</summary>
    static Vector3 GetMiddle(MovableEntityBehaviour vehicle, Vector3 position, Quaternion rotation) =>
        position + Vector3.Transform(vehicle.Bounds.Center, rotation);
}
