using Corvane.Services;

namespace Corvane.Farm;

/// <summary>The cells where the player wants to build or remove roads. When building, they form one road from the first to the last cell.</summary>
sealed class RoadDraft
{
    readonly List<PreBuildRoad> _cells = [];

    /// <summary>The chosen type of road. None if the player is removing roads.</summary>
    public RoadLevel Level { get; set; }

    public bool IsEmpty => _cells.Count == 0;

    public bool Contains(Vector2Int cell) => _cells.Exists(road => road.CellPos == cell);

    /// <summary>The first and the last cell of the road, or its only cell.</summary>
    public IEnumerable<Vector2Int> Ends => new[] { GetEnd(last: false), GetEnd(last: true) }.Distinct();

    public Vector2Int GetEnd(bool last) => _cells[last ? ^1 : 0].CellPos;

    public void Add(Vector2Int cell, bool atLast)
    {
        var road = new PreBuildRoad(GameScenePlayerMap.Get()!.RoadCells[cell], cell, Level);
        _cells.Insert(atLast ? _cells.Count : 0, road);
        SoundConfig.C.rotateEntityEvent.PlayOnceInDefault();
    }

    /// <summary>Extends the road by one cell towards a target. If the target is back along the road, shortens the road by one cell instead.</summary>
    /// <param name="atLast">Whether to move the last cell of the road, instead of its first.</param>
    /// <returns>Whether the road has changed. False if it has reached the target, or if something is in the way.</returns>
    public bool TryExtend(Vector2Int target, bool atLast, Func<Vector2Int, bool> canAdd)
    {
        var end = _cells[atLast ? ^1 : 0];
        var offset = (target - end.CellPos).OnlyMaxAxis();
        var next = end.CellPos + new Vector2Int(Math.Sign(offset.x), Math.Sign(offset.y));
        if (next == end.CellPos)
            return false;
        bool isBack = _cells.Count > 1 && _cells[atLast ? ^2 : 1].CellPos == next;
        if (isBack)
        {
            end.ReturnToStartView();
            _cells.Remove(end);
            return true;
        }
        if (!canAdd(next))
            return false;
        Add(next, atLast);
        return true;
    }

    /// <summary>Removes all cells, and shows the roads as they were before.</summary>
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

    Modules.Roads.SetRoad CreateRequest(PreBuildRoad[] roads)
    {
        var changes = roads.GroupBy(road => road.Road.RoadBeh.blockId)
            .Select(block => new Modules.Roads.RoadsForSet
            {
                RoadBlockId = block.Key,
                RoadLevel = (sbyte)Level,
                RoadIndexes = [.. block.Select(road => road.Road.RoadId)]
            });
        return new() { roadsForSet = [.. changes], GrassForRemove = GameSceneGrass.Get()?.GetGrassUnder(roads.Select(road => road.CellPos)) ?? [] };
    }

    void Track(PreBuildRoad[] roads)
    {
        bool isRemoved = Level == RoadLevel.None;
        var level = isRemoved ? roads[^1].PreviousLevel : Level;
        int[] coordinates = [.. roads.SelectMany(road => (int[])[road.CellPos.x, road.CellPos.y])];
        AnalyticsEvent.BuildFarmRoad(isRemoved, (int)level, coordinates).ClientTrack();
    }
}
