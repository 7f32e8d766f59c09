namespace Corvane.Farm;

/// <summary>A cell that the player has chosen. It looks as it will until they have decided.</summary>
sealed class PreBuildRoad
{
    readonly RoadLevel _previousLevel;

    public PreBuildRoad(RoadCell road, Vector2Int cell, RoadLevel level)
    {
        (Road, CellPos, _previousLevel) = (road, cell, road.RoadLvl);
        RoadBehaviour.SetRoadView(road.RoadBeh, cell, level, onlyView: true);
    }

    public RoadCell Road { get; }

    public Vector2Int CellPos { get; }

    public void ReturnToStartView() => RoadBehaviour.SetRoadView(Road.RoadBeh, CellPos, _previousLevel, onlyView: true);

    public void Keep() => RoadBehaviour.SetRoadView(Road.RoadBeh, CellPos, Road.RoadLvl, onlyView: false);
}
