namespace Corvane.Streets;

/// <summary>Finds the positions in front of buildings at which their residents stand.</summary>
static class ResidentPlaces
{
    /// <summary>Returns the position of one of a building's residents, in farm cells.</summary>
    /// <remarks>The first one stands to the right of the door, or to the left if another building is too close. The others follow to the left.</remarks>
    public static Vector2 Find(CitySlotInstanceData lot, int index)
    {
        // Distances in farm cells. In front of wide buildings, residents stand further from the door.
        const float FromWall = .3f, FromDoor = .85f, BetweenResidents = 1.3f, MorePerHalfWidth = .4f;
        float half = GetHalfWidth(lot), fromMiddle = FromDoor + MorePerHalfWidth * half;
        // Buildings are as deep as they are wide, and their doors are on the side with the larger z.
        var door = lot.position.value.ToVector2() + new Vector2(0, half + FromWall);
        Vector2 right = door + new Vector2(fromMiddle, 0), left = door - new Vector2(fromMiddle, 0);
        var first = HasRoom(right, lot) ? right : left;
        return first - new Vector2(index * BetweenResidents, 0);
    }

    /// <summary>Moves a position away from the street if vehicles or passing people would touch a resident there.</summary>
    public static Vector3 StepBack(Vector3 position)
    {
        const float FromWalkway = .3f;
        if (CityBuilder.GetBuilder() is not { } streets)
            return position;
        var road = streets.GetCurvePoint(MovableMoveType.Vehicle, position);
        // Both points are beside the resident: one in the middle of the road, and one on the line along which people walk.
        var middle = (streets.Object.WorldPosition + road.Offset(0)) with { Y = position.Y };
        var walkway = streets.GetPathPosition(MovableMoveType.Pedestrian, road) with { Y = position.Y };
        var safe = walkway + FromWalkway * Vector3.Normalize(walkway - middle);
        return Vector3.Distance(position, middle) < Vector3.Distance(safe, middle) ? safe : position;
    }

    /// <summary>Returns whether a position in front of a building is far enough from all others.</summary>
    static bool HasRoom(Vector2 position, CitySlotInstanceData lot)
    {
        const float FromNeighbour = .8f;
        return !CityData.Instance.AllSlots.Any(other =>
            other != lot && Vector2.Distance(position, other.position.value.ToVector2()) < GetHalfWidth(other) + FromNeighbour);
    }

    static float GetHalfWidth(CitySlotInstanceData lot) => (LandData.Instance.lotWidths.FirstOrDefault(entry => entry.lot == lot.sceneId)?.width ?? 2) / 2;
}
