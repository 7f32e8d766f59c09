namespace Corvane.Farm;

/// <summary>A cell in which the player wants to build or remove a road. The scene shows the change, but it isn't saved until the player confirms.</summary>
sealed class PreBuildRoad
{
    public PreBuildRoad(RoadCell road, Vector2Int cell, RoadLevel level)
    {
        (Road, CellPos, PreviousLevel) = (road, cell, road.RoadLvl);
        RoadBehaviour.SetRoadView(road.RoadBeh, cell, level, onlyView: true);
    }

    public RoadCell Road { get; }

    public Vector2Int CellPos { get; }

    /// <summary>The type of road in the cell before the player's change.</summary>
    public RoadLevel PreviousLevel { get; }

    public void ReturnToStartView() => RoadBehaviour.SetRoadView(Road.RoadBeh, CellPos, PreviousLevel, onlyView: true);

    public void Keep() => RoadBehaviour.SetRoadView(Road.RoadBeh, CellPos, Road.RoadLvl, onlyView: false);
}
