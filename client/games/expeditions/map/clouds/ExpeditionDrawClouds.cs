namespace Corvane.Games;

/// <summary>Draws the clouds over a map, and beyond its edges as far as the camera can see.</summary>
public sealed class ExpeditionDrawClouds : Component
{
    /// <summary>How long a new cloud grows and an old one shrinks, in seconds.</summary>
    const float GrowTime = .5f, ShrinkTime = .9f;

    readonly CloudClusters _clusters;
    readonly CloudBuilder _builder;
    readonly Dictionary<CloudClusters.Cluster, SceneObject> _clouds = [];

    ExpeditionDrawClouds(ExpeditionSceneGrid grid, ExpeditionTerrain terrain, Model[] models)
    {
        // The terrain consists of whole cells, so rounding changes nothing.
        var cells = MathUtils.Round(terrain.Reach.Scale(1 / ExpeditionSceneGrid.CELL_SIZE));
        _clusters = new(cells, new CloudCover(grid).GetThickness);
        _builder = new(terrain, models);
    }

    /// <summary>Loads the models of the clouds. The first call of <see cref="Refresh"/> shows them.</summary>
    public static async Task<ExpeditionDrawClouds> Create(ExpeditionSceneGrid grid, ExpeditionTerrain terrain)
    {
        var sizes = Enumerable.Range(1, CloudClusters.LargestSize);
        var models = await Task.WhenAll(sizes.Select(size => App.Assets.LoadAsync<Model>($"cloudBank{size}")));
        return new(grid, terrain, models);
    }

    /// <summary>Updates the clouds after the grid has changed. The first call shows them at once, and later calls animate the changes.</summary>
    public void Refresh()
    {
        // There are always clouds around the map, so only the first call finds none.
        bool isFirstCall = _clouds.Count == 0;
        var (gone, come) = _clusters.Refresh();
        foreach (var cluster in gone)
            if (_clouds.Remove(cluster, out var cloud))
                cloud.ScaleTo(0, ShrinkTime, Ease.InQuad).OnEnd(_ => cloud.Destroy());
        foreach (var cluster in come)
        {
            var cloud = _clouds[cluster] = Object.AddChild(_builder.Build(cluster));
            if (isFirstCall)
                continue;
            var size = cloud.Scale;
            cloud.Scale = default;
            cloud.ScaleTo(size, GrowTime, Ease.OutQuad);
        }
    }
}
