using Corvane.World;

namespace Corvane.Games;

/// <summary>Draws the clouds over a map, and beyond its edges as far as the camera can see.</summary>
public sealed class ExpeditionDrawClouds : Component
{
    /// <summary>How long a cloud takes to appear and to disappear, in seconds.</summary>
    const float ComeTime = .5f, GoTime = .9f;

    /// <summary>The scale of thin clouds. It is below 1, so that they don't cover the revealed land beside them.</summary>
    const float ThinSize = .7f;

    /// <summary>The horizontal scale of thick clouds. It is above 1, so that they overlap. Otherwise cliffs would show between high and low clouds.</summary>
    const float ThickWidth = 1.12f;

    /// <summary>The height up to which land counts as flat, in world units.</summary>
    const float Flat = 1;

    readonly CloudClusters _clusters;
    readonly ExpeditionTerrain _land;

    /// <summary>The models of the clouds, by size. The first one covers a single cell.</summary>
    readonly Model[] _models;
    readonly Dictionary<CloudClusters.Cluster, SceneObject> _clouds = [];

    ExpeditionDrawClouds(ExpeditionSceneGrid grid, ExpeditionTerrain land, Model[] models)
    {
        (_land, _models) = (land, models);
        // The terrain's edges are also edges of cells, so nothing is rounded here.
        Vector2 corner = land.Reach.Min / ExpeditionSceneGrid.CELL_SIZE, size = land.Reach.Size / ExpeditionSceneGrid.CELL_SIZE;
        _clusters = new(new RectInt((int)corner.X, (int)corner.Y, (int)size.X, (int)size.Y), cell => GetThickness(grid, cell));
    }

    public static async Task<ExpeditionDrawClouds> Create(ExpeditionSceneGrid grid, ExpeditionTerrain land) =>
        new(grid, land, await Task.WhenAll(Enumerable.Range(1, CloudClusters.LargestSize).Select(size => App.Assets.LoadAsync<Model>($"cloudBank{size}"))));

    public void Refresh()
    {
        // The first clouds are there from the beginning. Later changes are animated.
        bool isFirst = _clouds.Count == 0;
        var (gone, come) = _clusters.Refresh();
        foreach (var cluster in gone)
            if (_clouds.Remove(cluster, out var cloud))
                cloud.ScaleTo(0, GoTime, Ease.InQuad).OnEnd(_ => cloud.Destroy());
        foreach (var cluster in come)
        {
            var cloud = _clouds[cluster] = Build(cluster);
            Object.AddChild(cloud);
            if (isFirst)
                continue;
            var size = cloud.Scale;
            cloud.Scale = default;
            cloud.ScaleTo(size, ComeTime, Ease.OutQuad);
        }
    }

    /// <summary>Returns the thickness of the clouds over a cell. Outside the map, it depends on the nearest cell of the map.</summary>
    static CloudClusters.Thickness GetThickness(ExpeditionSceneGrid grid, Vector2Int cell)
    {
        // The first cells outside the map look like its edge. On the next ones, the rim, the clouds are at least thin. Farther out, they are thick.
        const int likeTheEdge = 8, rim = 3;
        var map = grid.gridRect;
        var nearest = new Vector2Int(Math.Clamp(cell.x, map.x, map.xMax - 1), Math.Clamp(cell.y, map.y, map.yMax - 1));
        int outside = Math.Max(Math.Abs(cell.x - nearest.x), Math.Abs(cell.y - nearest.y));
        ref readonly var ground = ref grid[nearest];
        // The frontier is the strip of land beside what the player has revealed. Its clouds are thin.
        bool isHidden = ground.HasClouds && !ground.HasFlag(ExpeditionSceneGrid.Flags.Frontier);
        if (isHidden || outside >= likeTheEdge + rim)
            return CloudClusters.Thickness.Thick;
        return ground.HasClouds || outside >= likeTheEdge ? CloudClusters.Thickness.Thin : CloudClusters.Thickness.None;
    }

    SceneObject Build(CloudClusters.Cluster cluster)
    {
        // The last number only distinguishes the clouds from other things that are scattered over the same cells.
        var random = new ScatterRandom(cluster.Size, cluster.Anchor.x, cluster.Anchor.y, 5);
        var cloud = _models[cluster.Size - 1].Build();
        var cells = cluster.Cells.ToFloatRect();
        cloud.Position = FieldSpace.ToWorld(cells.Center * ExpeditionSceneGrid.CELL_SIZE);
        cloud.Angles = new(0, 90 * random.Index(4), 0);
        bool isThin = cluster.Thickness == CloudClusters.Thickness.Thin;
        if (isThin)
            cloud.Scale = new(ThinSize);
        else
            Cover(cloud, RectF.FromCorners(cells.Min * ExpeditionSceneGrid.CELL_SIZE, cells.Max * ExpeditionSceneGrid.CELL_SIZE), random.Range(.85f, 1.2f));
        foreach (var part in cloud.AllBelow<MeshRenderer>())
        {
            part.Material = isThin ? CloudMaterials.Thin : CloudMaterials.Thick;
            part.CastsShadow = false;
        }
        return cloud;
    }

    /// <summary>Positions and scales a thick cloud so that it hides the cliffs and trees below it.</summary>
    /// <param name="cloud">The cloud, which is already at the centre of its area.</param>
    /// <param name="squares">The area that the cloud covers, in squares of the map.</param>
    /// <param name="thickness">The vertical scale over flat land, about 1.</param>
    void Cover(SceneObject cloud, RectF squares, float thickness)
    {
        float rise = _land.GetHeight(squares) - Flat;
        // The higher the land, the higher and thicker is the cloud.
        (float height, float scale) = rise > 0
            ? (.25f + .65f * rise, 1.25f + .35f * rise)
            : (GetHeightOverLowLand(squares, cloud.Position), thickness);
        cloud.Position = cloud.Position with { Y = height };
        cloud.Scale = new(ThickWidth, scale, ThickWidth);
    }

    /// <summary>Returns the height of a thick cloud over low land. There, the clouds form gentle waves.</summary>
    float GetHeightOverLowLand(RectF squares, Vector3 position)
    {
        // How far beside its area a cloud takes the land into account, and how far clouds sink at most.
        const float beside = 1.5f, deepest = .35f;
        // Next to high land, this cloud must be higher, too. Otherwise there would be a gap between it and the cloud over the high land.
        float near = _land.GetHeight(RectF.FromCorners(squares.Min - new Vector2(beside), squares.Max + new Vector2(beside)));
        // From 0 to 1. The factors only have to differ, so that the waves don't form a regular pattern.
        float wave = .5f + .25f * (MathF.Sin(position.X * .31f) + MathF.Sin(position.Z * .27f + position.X * .12f));
        return .4f * near - deepest * MathF.Max(0, Flat - near) * wave;
    }
}
