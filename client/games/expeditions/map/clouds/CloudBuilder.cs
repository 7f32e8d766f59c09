using Corvane.World;

namespace Corvane.Games;

/// <summary>Creates the clouds over a map. Thick clouds hide everything below them, so they are higher over cliffs and trees.</summary>
/// <remarks>Clouds cover cells of the map. The terrain is measured in squares, which are two cells or one world unit wide.</remarks>
/// <param name="models">The models of the clouds, by size. The first one covers a single cell.</param>
sealed class CloudBuilder(ExpeditionTerrain terrain, Model[] models)
{
    /// <summary>The scale of thin clouds. It is below 1, so that they don't cover the revealed land beside them.</summary>
    const float ThinSize = .7f;

    /// <summary>The horizontal scale of thick clouds. It is above 1, so that they overlap. Otherwise cliffs would show between high and low clouds.</summary>
    const float ThickWidth = 1.12f;

    /// <summary>The height up to which land counts as flat, in world units.</summary>
    const float Flat = 1;

    public SceneObject Build(CloudClusters.Cluster cluster)
    {
        // The seed only distinguishes the clouds from other things that are scattered over the same cells.
        var random = new ScatterRandom(cluster.Size, cluster.Anchor.x, cluster.Anchor.y, seed: 5);
        var squares = cluster.Cells.ToFloatRect().Scale(ExpeditionSceneGrid.CELL_SIZE);
        var cloud = models[cluster.Size - 1].Build();
        cloud.Position = FieldSpace.ToWorld(squares.Center);
        cloud.Angles = new(0, 90 * random.Index(4), 0);
        bool isThin = cluster.Thickness == CloudClusters.Thickness.Thin;
        if (isThin)
            cloud.Scale = new(ThinSize);
        else
            Cover(cloud, squares, flatScale: random.Range(.85f, 1.2f));
        foreach (var part in cloud.AllBelow<MeshRenderer>())
        {
            part.Material = isThin ? CloudMaterials.Thin : CloudMaterials.Thick;
            part.CastsShadow = false;
        }
        return cloud;
    }

    /// <summary>Raises and scales a thick cloud so that it hides the cliffs and trees below it.</summary>
    /// <param name="squares">The area that the cloud covers, in squares of the map.</param>
    /// <param name="flatScale">The vertical scale of the cloud over flat land.</param>
    void Cover(SceneObject cloud, RectF squares, float flatScale)
    {
        // For clouds over cliffs and trees: both values grow with each world unit by which the land rises above flat land.
        const float baseHeight = .25f, heightGrowth = .65f;
        const float baseScale = 1.25f, scaleGrowth = .35f;
        float rise = terrain.GetHeight(squares) - Flat;
        float height = rise > 0 ? baseHeight + heightGrowth * rise : GetHeightOverFlatLand(squares, cloud.Position);
        float scale = rise > 0 ? baseScale + scaleGrowth * rise : flatScale;
        cloud.Position = cloud.Position with { Y = height };
        cloud.Scale = new(ThickWidth, scale, ThickWidth);
    }

    /// <summary>Returns the height of a thick cloud over flat land. Beside cliffs and trees it is higher, to leave no gap to the clouds over them.</summary>
    float GetHeightOverFlatLand(RectF squares, Vector3 position)
    {
        // How far beside its area the cloud takes cliffs and trees into account, in squares.
        const float margin = 1.5f;
        // The cloud rises by this share of the height of the highest cliff or tree.
        const float riseShare = .4f;
        // How far the cloud can sink where there are no cliffs or trees, in world units.
        const float deepestDip = .35f;
        float near = terrain.GetHeight(squares.Grow(margin));
        // Far from cliffs and trees, the clouds form gentle waves: 0 is the highest point, 1 the lowest. The factors only have to differ, so that there is no
        // regular pattern.
        float wave = .5f + .25f * (MathF.Sin(position.X * .31f) + MathF.Sin(position.Z * .27f + position.X * .12f));
        float dip = deepestDip * MathF.Max(0, Flat - near) * wave;
        return riseShare * near - dip;
    }
}
