namespace Corvane.Bake.Land;

/// <summary>Paints where trees, stones and logs lie on the farm's closed areas.</summary>
sealed class ObstaclePainter(LandData land, HomeSceneData farm)
{
    /// <summary>Things of a kind that a cell can hold.</summary>
    public const int Most = 3;

    public IReadOnlyList<string> Kinds { get; } = [.. land.obstacles.Select(plants => plants.model).Distinct()];

    public Painting Paint()
    {
        var size = farm.fullSize;
        var painting = new Painting(new(size.x, size.y, size.width + 1, size.height + 1), Kinds.Count);
        foreach (var plants in land.obstacles)
        {
            var area = farm.expansions[(int)plants.expansion].rect;
            foreach (var at in plants.at)
            {
                // The game scatters things by half a cell, and they must stay on their area.
                ref byte density = ref painting[Math.Clamp((int)MathF.Round(at.X), area.x + 1, area.xMax - 1), Math.Clamp((int)MathF.Round(at.Y), area.y + 1, area.yMax - 1),
                    Kinds.ToList().IndexOf(plants.model)];
                density = (byte)Math.Min(255, density + 255 / Most);
            }
        }
        return painting;
    }
}
