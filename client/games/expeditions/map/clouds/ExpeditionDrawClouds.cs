using Thickness = Corvane.Games.CloudClusters.Thickness;

namespace Corvane.Games;

/// <summary>Draws the clouds over a map, and beyond its edges as far as the camera can see.</summary>
public sealed class ExpeditionDrawClouds : Component
{
    /// <summary>How long a cloud takes to appear and to disappear, in seconds.</summary>
    const float ComeTime = .5f, GoTime = .9f;

    /// <summary>The distances from the map, in cells, from which on there are always clouds, and from which on they are always thick.</summary>
    const int AlwaysClouds = 8, AlwaysThick = 11;

    readonly ExpeditionSceneGrid _grid;
    readonly CloudBuilder _builder;
    readonly CloudClusters _clusters;
    readonly Dictionary<CloudClusters.Cluster, SceneObject> _clouds = [];

    ExpeditionDrawClouds(ExpeditionSceneGrid grid, RectF land, CloudBuilder builder)
    {
        (_grid, _builder) = (grid, builder);
        // The edges of the land are also edges of cells, so nothing is rounded here.
        Vector2 corner = land.Min / ExpeditionSceneGrid.CELL_SIZE, size = land.Size / ExpeditionSceneGrid.CELL_SIZE;
        _clusters = new(new RectInt((int)corner.X, (int)corner.Y, (int)size.X, (int)size.Y), GetThickness);
    }

    public static async Task<ExpeditionDrawClouds> Create(ExpeditionSceneGrid grid, ExpeditionTerrain terrain)
    {
        var models = Enumerable.Range(1, CloudClusters.LargestSize).Select(size => App.Assets.LoadAsync<Model>($"cloudBank{size}"));
        return new(grid, terrain.Reach, new(terrain, await Task.WhenAll(models)));
    }

    /// <summary>Shows the clouds that the grid has now. The first ones are there at once, and later changes are animated.</summary>
    public void Refresh()
    {
        bool isFirst = _clouds.Count == 0;
        var (gone, come) = _clusters.Refresh();
        foreach (var cluster in gone)
            if (_clouds.Remove(cluster, out var cloud))
                cloud.ScaleTo(0, GoTime, Ease.InQuad).OnEnd(_ => cloud.Destroy());
        foreach (var cluster in come)
        {
            var cloud = _clouds[cluster] = Object.AddChild(_builder.Build(cluster));
            if (isFirst)
                continue;
            var size = cloud.Scale;
            cloud.Scale = default;
            cloud.ScaleTo(size, ComeTime, Ease.OutQuad);
        }
    }

    /// <summary>Returns the thickness of the clouds over a cell. Outside the map, they continue as at its edge, but become thick farther out.</summary>
    Thickness GetThickness(Vector2Int cell)
    {
        var map = _grid.gridRect;
        var nearest = new Vector2Int(Math.Clamp(cell.x, map.x, map.xMax - 1), Math.Clamp(cell.y, map.y, map.yMax - 1));
        int distance = Math.Max(Math.Abs(cell.x - nearest.x), Math.Abs(cell.y - nearest.y));
        var least = distance >= AlwaysThick ? Thickness.Thick : distance >= AlwaysClouds ? Thickness.Thin : Thickness.None;
        // The frontier is the strip of land beside what the player has revealed.
        ref readonly var land = ref _grid[nearest];
        var onMap = !land.HasClouds ? Thickness.None : land.HasFlag(ExpeditionSceneGrid.Flags.Frontier) ? Thickness.Thin : Thickness.Thick;
        return onMap > least ? onMap : least;
    }
}
