namespace Corvane.Bake.Land;

/// <summary>Draws a map of the trees, stones and logs on farm areas that players haven't bought yet.</summary>
sealed class ObstaclePainter(LandData land, HomeSceneData farm)
{
    /// <summary>The maximum number of obstacles of one kind in a cell.</summary>
    public const int MaxPerCell = 3;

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
                // The game moves each obstacle by up to half a cell, so keep it away from the edges of its area.
                ref byte density = ref painting[
                    Math.Clamp((int)MathF.Round(at.X), area.x + 1, area.xMax - 1),
                    Math.Clamp((int)MathF.Round(at.Y), area.y + 1, area.yMax - 1),
                    Kinds.ToList().IndexOf(plants.model)];
                density = (byte)Math.Min(255, density + 255 / MaxPerCell);
            }
        }
        return painting;
    }
}
