using Corvane.Streets;
using Corvane.World;
using Flags = Corvane.Games.ExpeditionSceneGrid.Flags;

namespace Corvane.Games;

/// <summary>Reveals the land that can be reached from the avatar's position. Nothing is saved, since the result follows from the cleared obstacles.</summary>
/// <param name="grid">The grid, whose cells lose their clouds. Cells outside it have no flags, and changes to them are lost.</param>
/// <param name="passSize">The minimum width of a path, in cells. Land behind narrower gaps stays hidden.</param>
/// <param name="frontierSize">How far thin clouds extend beyond the revealed land, in cells.</param>
public sealed class FogOfWar(ExpeditionSceneGrid grid, int passSize, int frontierSize)
{
    /// <summary>How far water or woods are revealed beyond the land that the player can reach, in cells.</summary>
    const int Sight = 8;

    /// <summary>How far water is revealed on both sides of a boat's route, in world units.</summary>
    const float Fairway = 2.5f;

    /// <summary>The cells that were revealed as land that can be reached, as parts of buildings and obstacles, and as water, rocks or woods.</summary>
    /// <remarks>When an obstacle is cleared, its cells are revealed again, as land. They are then in two sets.</remarks>
    readonly CellSet _openedField = new(grid.gridRect), _openedBuildings = new(grid.gridRect), _openedUnpassable = new(grid.gridRect);

    /// <summary>The cells in which the land that can be reached ends, including whole buildings and obstacles. The view beyond the land starts there.</summary>
    readonly CellSet _border = new(grid.gridRect);

    /// <summary>The cells with the flag <see cref="Flags.Blocked"/> whose surroundings <see cref="AddBlockedCell"/> has already added to the border.</summary>
    readonly CellSet _blocked = new(grid.gridRect);

    readonly List<ExpeditionEntityBehaviour> _uncovered = [];

    /// <summary>Reveals a single cell, without checking whether it can be reached.</summary>
    public void Open(Vector2Int cell) => OpenCell(cell, _openedField);

    /// <summary>Reveals all land that can be reached from a cell. Returns the buildings and obstacles that were hidden before.</summary>
    public IReadOnlyList<ExpeditionEntityBehaviour> Reveal(Vector2Int start)
    {
        _border.Clear();
        _blocked.Clear();
        _uncovered.Clear();
        GridHelper.Search(grid.gridRect, start, CheckCell);
        OpenUnpassableTerritory();
        CalculateFrontier();
        return [.. _uncovered];
    }

    /// <summary>Reveals the water along a boat's route, until the player leaves the map.</summary>
    public void OpenFairway(Vector3[] path)
    {
        foreach (var cell in grid.gridRect.Cells)
        {
            var position = ExpeditionSceneGrid.GetCellCenter(cell);
            float far = path.Select((corner, i) => CurveExtensions.DistancePointToSegment(position, path[Math.Max(0, i - 1)], corner)).Min();
            if (far < Fairway && !grid[cell].HasFlag(Flags.Passable))
                OpenCell(cell, _openedUnpassable);
            else if (far < Fairway + frontierSize * ExpeditionSceneGrid.CELL_SIZE)
                AddFrontier(cell);
        }
    }

    /// <summary>Reveals a cell, or the building or obstacle on it. Returns whether the land behind the cell can be reached, too.</summary>
    bool CheckCell(GridHelper.SearchStep step)
    {
        if (OpenCellsLine(step))
            return true;
        if (!TryOpenBuilding(step.checkingPosition))
            AddBlockedCell(step.checkingPosition);
        return false;
    }

    /// <summary>Reveals a cell if it is free and the path to it is at least <c>passSize</c> cells wide.</summary>
    /// <remarks>The path may be narrower at bridges and other cells with the flag <see cref="Flags.Gate"/>.</remarks>
    /// <returns>True if the cell is revealed.</returns>
    bool OpenCellsLine(GridHelper.SearchStep step)
    {
        var cell = step.checkingPosition;
        if (_openedField.Contains(cell))
            return true;
        if (!CheckCanOpenCell(cell))
            return false;
        bool isGate = grid[cell].HasFlag(Flags.Gate);
        if (!isGate && !IsWideEnough(step))
            return false;
        Open(cell);
        if (isGate)
            TryOpenBuilding(cell);
        return true;
    }

    /// <summary>Returns whether a path that is <c>passSize</c> cells wide leads from one cell to the next.</summary>
    bool IsWideEnough(GridHelper.SearchStep step)
    {
        var across = GridHelper.GetAcross(step.direction);
        bool isFromGate = grid[step.parentPosition].HasFlag(Flags.Gate);
        int width = 0;
        // The two cells can be anywhere within the width of the path, so this looks for enough free cells in a row around them.
        for (int i = 1 - passSize; i < passSize && width < passSize; i++)
        {
            var from = step.parentPosition + across * i;
            bool isFree = (isFromGate ? grid.InGrid(from) : CheckCanOpenCell(from)) && CheckCanOpenCell(from + step.direction);
            width = isFree ? width + 1 : 0;
        }
        return width >= passSize;
    }

    bool CheckCanOpenCell(Vector2Int position)
    {
        if (!grid.InGrid(position))
            return false;
        ref readonly var cell = ref grid[position];
        return cell.HasFlag(Flags.Gate)
            || cell.HasFlag(Flags.Passable | Flags.Unoccupied)
            || _openedField.Contains(position)
            || cell.Entity is CharacterBehaviour;
    }

    /// <summary>Reveals the whole building or obstacle on a cell. Returns false if there is none.</summary>
    bool TryOpenBuilding(Vector2Int position)
    {
        if (_openedBuildings.Contains(position))
            return true;
        if (grid[position].Entity is not ExpeditionEntityBehaviour entity)
            return false;
        foreach (var cell in entity.Cells)
        {
            OpenCell(cell, _openedBuildings);
            _border.Add(cell);
        }
        entity.Show();
        entity.Discover();
        _uncovered.Add(entity);
        return true;
    }

    void OpenCell(Vector2Int position, CellSet container)
    {
        if (container.Add(position))
            grid[position].RemoveFlag(Flags.Clouds | Flags.Frontier | Flags.Blocked);
    }

    /// <summary>Adds a cell to the border of the revealed land. For a cleared obstacle, adds the cells around it, so that the player sees further.</summary>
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

    /// <summary>Reveals the nearest part of the water, rocks and woods that border the revealed land, one ring of cells after another.</summary>
    void OpenUnpassableTerritory()
    {
        var seen = new CellSet(grid.gridRect);
        Vector2Int[] ring = [.. _border.Where(TryVisit)];
        for (int far = 0; far < Sight + frontierSize; far++)
        {
            foreach (var cell in ring)
                if (far < Sight)
                    OpenCell(cell, _openedUnpassable);
                else
                    AddFrontier(cell);
            var neighbours = ring.SelectMany(cell => GridHelper.Directions, (cell, direction) => cell + direction);
            ring = [.. neighbours.Where(cell => grid.InGrid(cell) && TryVisit(cell))];
        }

        bool TryVisit(Vector2Int cell) => !grid[cell].HasFlag(Flags.Passable) && seen.Add(cell);
    }

    void CalculateFrontier()
    {
        foreach (var cell in _border)
            foreach (var direction in GridHelper.Directions)
                for (int i = 1; i <= frontierSize; i++)
                    AddFrontier(cell + direction * i);
    }

    void AddFrontier(Vector2Int position)
    {
        ref var cell = ref grid[position];
        if (!cell.HasFlag(Flags.Clouds) || cell.HasFlag(Flags.Frontier))
            return;
        cell.AddFlag(Flags.Frontier);
        if (cell.Entity is not ExpeditionEntityBehaviour entity)
            return;
        foreach (var part in entity.Cells)
            grid[part].AddFlag(Flags.Frontier);
        entity.Show();
    }
}
