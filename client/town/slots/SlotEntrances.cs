using Corvane.Streets;
using Corvane.World;

namespace Corvane.Town;

/// <summary>The entrances of a lot, for people and vehicles.</summary>
sealed class SlotEntrances(CitySlotBehaviour slot)
{
    readonly Dictionary<(CitySlotInstanceData.Entrance, MovableMoveType), CurvePoint> _entranceCache = [];

    /// <summary>Returns a random entrance for this kind of movement. If there is none, the result is the position of the lot itself.</summary>
    public CitySlotInstanceData.Entrance Get(MovableMoveType moveType)
    {
        CitySlotInstanceData.Entrance? chosen = null;
        int count = 0;
        foreach (var entrance in slot.sceneSlot.entrance)
            if (entrance.Support(moveType) && Random.Shared.Next(++count) == 0)
                chosen = entrance;
        return chosen ?? CitySlotInstanceData.Entrance.Default;
    }

    /// <summary>Returns the position of an entrance, in the world. It is the same whether or not the building is mirrored.</summary>
    public Vector3 GetPosition(CitySlotInstanceData.Entrance entrance) => slot.Object.WorldPosition + entrance.localPosition;

    /// <summary>Chooses a random entrance, and returns the nearest point of the streets. Points are cached, because entrances and streets never move.</summary>
    public CurvePoint GetCurvePoint(MovableMoveType moveType)
    {
        var entrance = Get(moveType);
        if (!_entranceCache.TryGetValue((entrance, moveType), out var point))
            _entranceCache[(entrance, moveType)] = point = CityBuilder.GetBuilder()!.GetCurvePoint(moveType, GetPosition(entrance));
        return point;
    }
}
