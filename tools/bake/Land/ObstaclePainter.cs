namespace Corvane.Bake.Land;

/// <summary>Draws a map of the trees, stones and logs on farm areas that players haven't bought yet.</summary>
sealed class ObstaclePainter(LandData land, HomeSceneData farm)
{
    /// <summary>The maximum number of obstacles of one kind in a cell.</summary>
    public const int MaxPerCell = 3;

    /// <summary>The density that each obstacle adds to its point. The game shows <see cref="MaxPerCell"/> obstacles at the highest density, 255.</summary>
    const int DensityPerObstacle = 255 / MaxPerCell;

    readonly string[] _kinds = [.. land.obstacles.Select(plants => plants.model).Distinct()];

    /// <summary>The names of the kinds of obstacles, in the order in which the map contains their densities.</summary>
    public IReadOnlyList<string> Kinds => _kinds;

    public Painting Paint()
    {
        // The map contains the corners of the cells. In each direction, there is one more corner than there are cells.
        var size = farm.fullSize;
        var painting = new Painting(new(size.x, size.y, size.width + 1, size.height + 1), _kinds.Length);
        foreach (var plants in land.obstacles)
        {
            int kind = Array.IndexOf(_kinds, plants.model);
            var area = farm.expansions[(int)plants.expansion].rect;
            foreach (var at in plants.at)
            {
                // The game moves each obstacle by up to half a cell. On the edge of its area, it could get into the next one, so it must be a cell away.
                int x = Math.Clamp((int)MathF.Round(at.X), area.x + 1, area.xMax - 1);
                int y = Math.Clamp((int)MathF.Round(at.Y), area.y + 1, area.yMax - 1);
                ref byte density = ref painting[x, y, kind];
                density = (byte)Math.Min(255, density + DensityPerObstacle);
            }
        }
        return painting;
    }
}
