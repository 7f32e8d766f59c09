using Corvane.Streets;
using Corvane.World;

namespace Corvane.Town;

// The points at which people and vehicles enter the lot.
public abstract partial class CitySlotBehaviour : IHasEntrance
{
    readonly Dictionary<(CitySlotInstanceData.Entrance, MovableMoveType), CurvePoint> _entranceCache = [];

    /// <summary>Returns a random entrance for this kind of movement. If there is none, the result is the position of the lot itself.</summary>
    public CitySlotInstanceData.Entrance GetEntrance(MovableMoveType moveType)
    {
        var fitting = Array.FindAll(sceneSlot.entrance, entrance => entrance.Support(moveType));
        return fitting.Length > 0 ? fitting[Random.Shared.Next(fitting.Length)] : CitySlotInstanceData.Entrance.Default;
    }

    /// <summary>Returns the position of a random entrance for this kind of movement, in the world.</summary>
    public Vector3 GetEntrancePosition(MovableMoveType moveType) => GetEntrancePosition(GetEntrance(moveType));

    /// <summary>Returns the position of an entrance, in the world. It is the same whether or not the building is mirrored.</summary>
    public Vector3 GetEntrancePosition(CitySlotInstanceData.Entrance entrance) => Object.WorldPosition + entrance.localPosition;

    /// <summary>Chooses a random entrance, and returns the nearest point of the streets. Points are cached, because entrances and streets never move.</summary>
    public CurvePoint GetCurvePoint(MovableMoveType moveType)
    {
        var entrance = GetEntrance(moveType);
        if (!_entranceCache.TryGetValue((entrance, moveType), out var point))
            _entranceCache[(entrance, moveType)] = point = CityBuilder.GetBuilder()!.GetCurvePoint(moveType, GetEntrancePosition(entrance));
        return point;
    }
}
