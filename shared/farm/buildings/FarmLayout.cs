using Corvane.Modules;

namespace Corvane;

/// <summary>Rearranges a farm from an old profile, because its land had no roads yet.</summary>
/// <remarks>Objects that still fit stay where they are. The others move to free cells, the largest first.</remarks>
sealed class FarmLayout
{
    readonly PlayerMap _map;
    readonly HomeSceneData _scene;
    readonly Dictionary<Vector2Int, SceneId> _grass = [];

    /// <summary>The free cells on which objects can be placed, in the order in which they are tried.</summary>
    readonly OrderedHashSet<Vector2Int> _freeCells = new();

    public FarmLayout(PlayerMap map, HomeSceneData scene)
    {
        _map = map;
        _scene = scene;
        foreach (var (id, tuft) in Grass.InstanceReadonly.entities)
            _grass[new((int)tuft.x, (int)tuft.y)] = id;
    }

    /// <summary>Rearranges the farm. Each call also opens one more expansion, to make up for the land that the roads cover.</summary>
    /// <returns>Whether there was enough room for all objects.</returns>
    public bool Rearrange()
    {
        RemoveOldHouses();
        OpenOneExpansion();
        FindFreeCells();
        foreach (var cell in _grass.Keys.Where(cell => !_freeCells.Contains(cell)).ToArray())
            RemoveGrass(cell);

        var displaced = new List<PlayerEntity>();
        foreach (var entity in _map.objects.Values)
            if (!StandsOnLockedLand(entity) && !TryOccupy(entity, new((int)entity.x, (int)entity.y)))
                displaced.Add(entity);

        // The loop below starts with the largest object, which is the last one.
        displaced = [.. displaced.OrderBy(entity => Size(entity).x * Size(entity).y)];
        for (int i = displaced.Count - 1; i >= 0; i--)
            if (TryMove(displaced[i]))
                displaced.RemoveAt(i);
        if (displaced.Count > 0)
            Logger.Current.LogError("Не удалось расставить все здания!");
        return displaced.Count == 0;
    }

    /// <summary>Removes the barn and the farmhouse, which are now buildings of the town.</summary>
    void RemoveOldHouses()
    {
        var common = GlobalConfigs.Instance!.entities;
        foreach (var (key, entity) in _map.objects.ToArray())
            if (entity.id == common.barn?.itemId || entity.id == common.lisaHouse?.itemId)
                _map.objects.Remove(key);
        _map.UpdateLastId();
    }

    /// <summary>Opens the expansion with the most open neighbours, to make up for the land that the roads cover.</summary>
    void OpenOneExpansion()
    {
        var expansions = Expansions.Instance;
        int best = -1, bestNeighbours = 0;
        for (int i = 0; i < _scene.expansions.Length; i++)
        {
            var zone = _scene.expansions[i];
            if (expansions.GetState((ExpansionId)i) != Expansions.UnlockState.Locked || zone.customRequirements.Exists)
                continue;
            int neighbours = zone.neighbours.Count(id => expansions.GetState((ExpansionId)id) == Expansions.UnlockState.Unlocked);
            if (neighbours > bestNeighbours)
                (best, bestNeighbours) = (i, neighbours);
        }
        if (best >= 0)
            expansions.opened[(ExpansionId)best] = true;
    }

    void FindFreeCells()
    {
        foreach (var id in Expansions.InstanceReadonly.UnlockedExpansions)
        {
            foreach (var cell in _scene.expansions[(int)id].rect.Cells)
                _freeCells.Add(cell);
        }
        foreach (var road in _scene.roads)
            _freeCells.Remove(road);
    }

    bool StandsOnLockedLand(PlayerEntity entity) =>
        _scene.ExpansionByCell.TryGetValue(new((int)entity.x, (int)entity.y), out var zone)
        && Expansions.InstanceReadonly.GetState(zone) == Expansions.UnlockState.Locked;

    bool TryMove(PlayerEntity entity)
    {
        foreach (var corner in _freeCells.ToArray())
        {
            if (!TryOccupy(entity, corner))
                continue;
            foreach (var cell in Footprint(entity, corner))
                RemoveGrass(cell);
            (entity.x, entity.y) = (corner.x, corner.y);
            return true;
        }
        return false;
    }

    bool TryOccupy(PlayerEntity entity, Vector2Int corner)
    {
        if (!Footprint(entity, corner).All(_freeCells.Contains))
            return false;
        foreach (var cell in Footprint(entity, corner))
            _freeCells.Remove(cell);
        return true;
    }

    void RemoveGrass(Vector2Int cell)
    {
        if (_grass.Remove(cell, out var tuft))
            Grass.Instance.RemoveGrass([tuft]);
    }

    static (int x, int y) Size(PlayerEntity entity) => ((int)(entity.data?.sizeX ?? 0), (int)(entity.data?.sizeY ?? 0));

    static IEnumerable<Vector2Int> Footprint(PlayerEntity entity, Vector2Int corner)
    {
        var (width, height) = Size(entity);
        for (int x = 0; x < width; x++)
            for (int y = 0; y < height; y++)
                yield return new(corner.x + x, corner.y + y);
    }
}
