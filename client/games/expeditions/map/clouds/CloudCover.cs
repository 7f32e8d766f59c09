using Thickness = Corvane.Games.CloudClusters.Thickness;

namespace Corvane.Games;

/// <summary>Determines how thick the clouds are over a map and over the land around it.</summary>
/// <remarks>Close to the map, the clouds continue as at its edge, so that they don't show where it ends. Farther out, they always cover the land.</remarks>
sealed class CloudCover(ExpeditionSceneGrid grid)
{
    /// <summary>The distances from the map, in cells, from which on there are always clouds, and from which on these are always thick.</summary>
    const int AlwaysClouds = 8, AlwaysThick = 11;

    /// <summary>Returns the thickness of the clouds over a cell, which can be outside the map.</summary>
    public Thickness GetThickness(Vector2Int cell)
    {
        var nearest = grid.gridRect.GetNearest(cell);
        int distance = Math.Max(Math.Abs(cell.x - nearest.x), Math.Abs(cell.y - nearest.y));
        if (distance >= AlwaysThick)
            return Thickness.Thick;
        ref readonly var land = ref grid[nearest];
        if (land.HasClouds)
            return land.HasFlag(ExpeditionSceneGrid.Flags.Frontier) ? Thickness.Thin : Thickness.Thick;
        return distance >= AlwaysClouds ? Thickness.Thin : Thickness.None;
    }
}
