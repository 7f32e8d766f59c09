using Corvane.Streets;
using Corvane.World;
using Flags = Corvane.Games.ExpeditionSceneGrid.Flags;

namespace Corvane.Games;

/// <summary>Removes the clouds over the land that the avatar of an expedition can reach, and over what the player sees from there.</summary>
/// <remarks>Nothing is saved, because the result follows from what the player has cleared and built.</remarks>
/// <param name="grid">The map. Cells outside it have no flags, and changes to them are lost.</param>
/// <param name="passSize">The minimum width of a path, in cells. Land behind narrower gaps stays hidden.</param>
/// <param name="frontierSize">How far thin clouds extend beyond everything that is revealed, in cells.</param>
public sealed class FogOfWar(ExpeditionSceneGrid grid, int passSize, int frontierSize)
{
    /// <summary>How far water, rocks and woods are revealed beyond the land, in cells.</summary>
    const int Sight = 8;

    /// <summary>How far water is revealed on both sides of a boat's route, in world units.</summary>
    const float Fairway = 2.5f;

    /// <summary>The cells that the avatar can reach.</summary>
    readonly CellSet _land = new(grid.gridRect);

    /// <summary>The cells of all buildings and obstacles that were revealed, even if these have been cleared since.</summary>
    readonly CellSet _buildings = new(grid.gridRect);

    /// <summary>The cells in which the land ends, including whole buildings and obstacles. The player sees a part of what lies beyond them.</summary>
    readonly CellSet _border = new(grid.gridRect);

    /// <summary>The cells of cleared obstacles whose surroundings <see cref="AddBlockedCell"/> has already added to the border.</summary>
    readonly CellSet _blocked = new(grid.gridRect);

    readonly List<ExpeditionEntityBehaviour> _uncovered = [];

    /// <summary>Reveals a single cell, without checking whether it can be reached.</summary>
    public void Open(Vector2Int cell)
    {
        _land.Add(cell);
        OpenCell(cell);
    }

    /// <summary>Reveals all land that can be reached from a cell, and what the player sees from there.</summary>
    /// <returns>The newly reached buildings and obstacles. The first call after the map has loaded returns all that can be reached.</returns>
    public IReadOnlyList<ExpeditionEntityBehaviour> Reveal(Vector2Int start)
    {
        _border.Clear();
        _blocked.Clear();
        _uncovered.Clear();
        GridHelper.Search(grid.gridRect, start, step =>
        {
            // The search continues across land, but not across buildings and obstacles.
            bool isLand = OpenCellsLine(step);
            if (!isLand && !TryOpenBuilding(step.checkingPosition))
                AddBlockedCell(step.checkingPosition);
            return isLand;
        });
        OpenUnpassableTerritory();
        CalculateFrontier();
        return [.. _uncovered];
    }

    /// <summary>Reveals the water along a boat's route, until the player leaves the map. Makes the clouds beside this water thin.</summary>
    public void OpenFairway(Vector3[] path)
    {
        foreach (var cell in grid.gridRect.Cells)
        {
            var center = ExpeditionSceneGrid.GetCellCenter(cell);
            // Each corner ends the segment that begins at the previous one. The first corner is a segment without length.
            float distance = path.Select((corner, i) => CurveExtensions.DistancePointToSegment(center, path[Math.Max(0, i - 1)], corner)).Min();
            if (distance < Fairway && !grid[cell].HasFlag(Flags.Passable))
                OpenCell(cell);
            else if (distance < Fairway + frontierSize * ExpeditionSceneGrid.CELL_SIZE)
                AddFrontier(cell);
        }
    }

    /// <summary>Reveals a cell if the avatar can walk there from the previous one. If the cell belongs to a gate, reveals the whole gate.</summary>
    /// <returns>Whether the avatar can walk there.</returns>
    bool OpenCellsLine(GridHelper.SearchStep step)
    {
        var cell = step.checkingPosition;
        if (_land.Contains(cell))
            return true;
        // Gates, such as bridges, may be narrower than other paths.
        bool isGate = grid[cell].HasFlag(Flags.Gate);
        if (!isGate && !IsWideEnough(step))
            return false;
        Open(cell);
        if (isGate)
            TryOpenBuilding(cell);
        return true;
    }

    /// <summary>Returns whether the path is at least <c>passSize</c> cells wide at this step. The step can be anywhere across the path.</summary>
    bool IsWideEnough(GridHelper.SearchStep step)
    {
        var across = GridHelper.GetAcross(step.direction);
        // Beside a gate, there may be water, so only the cells behind it must be free.
        bool isFromGate = grid[step.parentPosition].HasFlag(Flags.Gate);
        int width = 0;
        for (int offset = 1 - passSize; offset < passSize && width < passSize; offset++)
        {
            var from = step.parentPosition + across * offset;
            bool canStep = (isFromGate || CheckCanOpenCell(from)) && CheckCanOpenCell(from + step.direction);
            width = canStep ? width + 1 : 0;
        }
        return width >= passSize;
    }

    /// <summary>Returns whether the avatar could stand on a cell if a path that is wide enough led there.</summary>
    bool CheckCanOpenCell(Vector2Int position)
    {
        if (!grid.InGrid(position))
            return false;
        var cell = grid[position];
        bool isFree = cell.HasFlag(Flags.Passable | Flags.Unoccupied) || cell.Entity is CharacterBehaviour;
        return isFree || cell.HasFlag(Flags.Gate) || _land.Contains(position);
    }

    /// <summary>Reveals the whole building or obstacle on a cell. Returns whether one was revealed there now or before, even if it is gone.</summary>
    bool TryOpenBuilding(Vector2Int position)
    {
        if (_buildings.Contains(position))
            return true;
        if (grid[position].Entity is not ExpeditionEntityBehaviour entity)
            return false;
        foreach (var cell in entity.Cells)
        {
            _buildings.Add(cell);
            _border.Add(cell);
            OpenCell(cell);
        }
        entity.Show();
        entity.Discover();
        _uncovered.Add(entity);
        return true;
    }

    /// <summary>Adds a cell to the border. If an obstacle was cleared there, the player sees across, so the border is around the cleared cells.</summary>
    void AddBlockedCell(Vector2Int position)
    {
        var queue = new Queue<Vector2Int>([position]);
        while (queue.TryDequeue(out var cell))
            if (!grid[cell].HasFlag(Flags.Blocked))
                _border.Add(cell);
            else if (_blocked.Add(cell))
                foreach (var direction in GridHelper.Directions)
                    queue.Enqueue(cell + direction);
    }

    /// <summary>Reveals the water, rocks and woods beyond the border, one ring of cells after another. In the last rings, only makes the clouds thin.</summary>
    void OpenUnpassableTerritory()
    {
        var seen = new CellSet(grid.gridRect);
        IEnumerable<Vector2Int> candidates = _border;
        for (int distance = 0; distance < Sight + frontierSize; distance++)
        {
            Vector2Int[] ring = [.. candidates.Where(cell => !grid[cell].HasFlag(Flags.Passable) && seen.Add(cell))];
            Array.ForEach(ring, distance < Sight ? OpenCell : AddFrontier);
            candidates = ring.SelectMany(cell => GridHelper.Directions, (cell, direction) => cell + direction).Where(grid.InGrid);
        }
    }

    /// <summary>Makes the clouds around the border thin, in all four directions.</summary>
    void CalculateFrontier()
    {
        foreach (var cell in _border)
            foreach (var direction in GridHelper.Directions)
                for (int distance = 1; distance <= frontierSize; distance++)
                    AddFrontier(cell + direction * distance);
    }

    /// <summary>Removes the clouds from a cell. If an obstacle was cleared there, the avatar can now walk on the cell.</summary>
    void OpenCell(Vector2Int position) => grid[position].RemoveFlag(Flags.Clouds | Flags.Frontier | Flags.Blocked);

    /// <summary>Makes the clouds over a cell thin, and those over the whole building or obstacle on it.</summary>
    void AddFrontier(Vector2Int position)
    {
        var land = grid[position];
        if (!land.HasFlag(Flags.Clouds) || land.HasFlag(Flags.Frontier))
            return;
        var entity = land.Entity as ExpeditionEntityBehaviour;
        foreach (var cell in entity?.Cells ?? [position])
            grid[cell].AddFlag(Flags.Frontier);
        entity?.Show();
    }
}
