namespace Corvane.Streets;

/// <summary>Finds the positions in front of buildings at which their residents stand.</summary>
static class ResidentPlaces
{
    /// <summary>Returns the position of one of a lot's residents: to the right of the door, or to the left if another building is too close.</summary>
    public static Vector2 Find(CitySlotInstanceData lot, int index)
    {
        // Distances in world units.
        const float FromWall = .3f, FromDoor = .85f, BetweenResidents = 1.3f;
        var middle = lot.position.value;
        float half = GetHalfWidth(lot);
        // In front of wide buildings, residents stand further from the door.
        float aside = half * .4f + FromDoor;
        Vector2 right = new(middle.X + aside, middle.Z + half + FromWall), left = right with { X = middle.X - aside };
        var first = HasRoom(right, lot) ? right : left;
        // Further residents stand to the left of the first.
        return first - new Vector2(index * BetweenResidents, 0);
    }

    /// <summary>Moves a position away from the street if vehicles or passing people would touch a resident there.</summary>
    /// <remarks>Residents stand at least <c>FromKerb</c> behind the line on which people pass, as seen from the middle of the road.</remarks>
    public static Vector3 StepBack(Vector3 position)
    {
        const float FromKerb = .3f;
        if (CityBuilder.GetBuilder() is not { } streets)
            return position;
        var road = streets.GetCurvePoint(MovableMoveType.Vehicle, position);
        var kerb = streets.GetPathPosition(MovableMoveType.Pedestrian, road) with { Y = position.Y };
        var middle = (road.Offset(0) + streets.Object.WorldPosition) with { Y = position.Y };
        var safe = kerb + FromKerb * Vector3.Normalize(kerb - middle);
        return Vector3.Distance(position, middle) < Vector3.Distance(safe, middle) ? safe : position;
    }

    /// <summary>Returns whether a position in front of a building is far enough from all others.</summary>
    static bool HasRoom(Vector2 position, CitySlotInstanceData lot)
    {
        const float FromNeighbour = .8f;
        return !CityData.Instance.AllSlots.Any(other =>
            other != lot && Vector2.Distance(position, new(other.position.value.X, other.position.value.Z)) < GetHalfWidth(other) + FromNeighbour);
    }

    static float GetHalfWidth(CitySlotInstanceData lot) => (LandData.Instance.lotWidths.FirstOrDefault(entry => entry.lot == lot.sceneId)?.width ?? 2) / 2;
}
