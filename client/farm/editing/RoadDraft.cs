using Corvane.Services;

namespace Corvane.Farm;

/// <summary>The cells where the player wants to build or remove roads. When building, they form one road from the first to the last cell.</summary>
/// <remarks>The farm already shows the changes, but only <see cref="Save"/> makes them permanent.</remarks>
/// <param name="level">The type of road to build, or None to remove roads.</param>
sealed class RoadDraft(RoadLevel level)
{
    readonly List<PreBuildRoad> _cells = [];

    public enum End { First, Last }

    public RoadLevel Level => level;

    public bool IsRemoving => level == RoadLevel.None;

    /// <summary>What the player is doing. The first cell changes StartBuilding to Building, or StartRemoving to Removing.</summary>
    public RoadChangeState State { get; private set; } = level == RoadLevel.None ? RoadChangeState.StartRemoving : RoadChangeState.StartBuilding;

    /// <summary>The first and the last cell of the road, or its only cell.</summary>
    public IEnumerable<Vector2Int> Ends => new[] { GetCell(End.First), GetCell(End.Last) }.Distinct();

    public Vector2Int GetCell(End end) => GetRoad(end).CellPos;

    public bool Contains(Vector2Int cell) => _cells.Exists(road => road.CellPos == cell);

    /// <summary>Returns the end of the road that is near a cell, or null. If both are near, returns the last one.</summary>
    /// <param name="reach">The maximum distance along each axis, in cells.</param>
    public End? FindEnd(Vector2Int cell, int reach)
    {
        foreach (var end in (End[])[End.Last, End.First])
        {
            var distance = (GetCell(end) - cell).Abs();
            if (distance.x <= reach && distance.y <= reach)
                return end;
        }
        return null;
    }

    public void Add(Vector2Int cell, End end = End.Last)
    {
        var road = new PreBuildRoad(GameScenePlayerMap.Get()!.RoadCells[cell], cell, level);
        _cells.Insert(end == End.First ? 0 : _cells.Count, road);
        State = IsRemoving ? RoadChangeState.Removing : RoadChangeState.Building;
        SoundConfig.C.rotateEntityEvent.PlayOnceInDefault();
    }

    /// <summary>Moves an end of the road by one cell towards a target. If the target is back along the road, this makes the road shorter.</summary>
    /// <returns>Whether the road has changed. False if the end has reached the target, or if something is in the way.</returns>
    public bool TryMoveEnd(End end, Vector2Int target, Func<Vector2Int, bool> canAdd)
    {
        var road = GetRoad(end);
        var offset = (target - road.CellPos).OnlyMaxAxis();
        var next = road.CellPos + new Vector2Int(Math.Sign(offset.x), Math.Sign(offset.y));
        bool isBack = _cells.Count > 1 && GetRoad(end, inwards: 1).CellPos == next;
        if (isBack)
        {
            road.ReturnToStartView();
            _cells.Remove(road);
            return true;
        }
        if (next == road.CellPos || !canAdd(next))
            return false;
        Add(next, end);
        return true;
    }

    public void Discard()
    {
        foreach (var road in _cells)
            road.ReturnToStartView();
        _cells.Clear();
    }

    /// <summary>Builds or removes the road in the chosen cells.</summary>
    public async Task Save()
    {
        // The tool may end during the request, which discards the draft.
        PreBuildRoad[] roads = [.. _cells];
        await CreateRequest(roads);
        foreach (var road in roads)
            road.Keep();
        _cells.Clear();
        if (roads.Length > 0)
            Track(roads);
    }

    /// <summary>Returns the road in the cell at an end, or in a cell that is some cells further inwards.</summary>
    PreBuildRoad GetRoad(End end, int inwards = 0) => _cells[end == End.First ? inwards : ^(inwards + 1)];

    Modules.Roads.SetRoad CreateRequest(PreBuildRoad[] roads)
    {
        var changes = roads.GroupBy(road => road.Road.RoadBeh.blockId)
            .Select(block => new Modules.Roads.RoadsForSet
            {
                RoadBlockId = block.Key,
                RoadLevel = (sbyte)level,
                RoadIndexes = [.. block.Select(road => road.Road.RoadId)]
            });
        return new() { roadsForSet = [.. changes], GrassForRemove = GameSceneGrass.Get()?.GetGrassUnder(roads.Select(road => road.CellPos)) ?? [] };
    }

    void Track(PreBuildRoad[] roads)
    {
        var changed = IsRemoving ? roads[^1].PreviousLevel : level;
        int[] coordinates = [.. roads.SelectMany(road => (int[])[road.CellPos.x, road.CellPos.y])];
        AnalyticsEvent.BuildFarmRoad(IsRemoving, (int)changed, coordinates).ClientTrack();
    }
}
