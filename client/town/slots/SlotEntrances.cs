using Corvane.Streets;
using Corvane.World;

namespace Corvane.Town;

/// <summary>Where people and vehicles go in and out of a lot.</summary>
sealed class SlotEntrances(CitySlotBehaviour slot)
{
    readonly Dictionary<(CitySlotInstanceData.Entrance, MovableMoveType), CurvePoint> _entranceCache = [];

    /// <summary>One of those that suit, by chance. Without any the lot's own place counts.</summary>
    public CitySlotInstanceData.Entrance Get(MovableMoveType moveType)
    {
        CitySlotInstanceData.Entrance? chosen = null;
        int count = 0;
        foreach (var entrance in slot.sceneSlot.entrance)
            if (entrance.Support(moveType) && Random.Shared.Next(++count) == 0)
                chosen = entrance;
        return chosen ?? CitySlotInstanceData.Entrance.Default;
    }

    /// <summary>In the world. A lot that stands mirrored has its entrances where any other has them.</summary>
    public Vector3 GetPosition(CitySlotInstanceData.Entrance entrance) => slot.Object.WorldPosition + entrance.localPosition;

    /// <summary>The point of the streets before one of them. Neither moves, so it is looked for once.</summary>
    public CurvePoint GetCurvePoint(MovableMoveType moveType)
    {
        var entrance = Get(moveType);
        if (!_entranceCache.TryGetValue((entrance, moveType), out var point))
            _entranceCache[(entrance, moveType)] = point = CityBuilder.GetBuilder()!.GetCurvePoint(moveType, GetPosition(entrance));
        return point;
    }
}
