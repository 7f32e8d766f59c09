using Corvane.World;

namespace Corvane.Games;

/// <summary>Creates the clouds over a map. Thick clouds hide everything below them, so they are higher over cliffs and trees.</summary>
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
        // The last number only distinguishes the clouds from other things that are scattered over the same cells.
        var random = new ScatterRandom(cluster.Size, cluster.Anchor.x, cluster.Anchor.y, 5);
        // The terrain is measured in squares, which are larger than cells.
        var squares = cluster.Cells.ToFloatRect().Scale(ExpeditionSceneGrid.CELL_SIZE);
        var cloud = models[cluster.Size - 1].Build();
        cloud.Position = FieldSpace.ToWorld(squares.Center);
        cloud.Angles = new(0, 90 * random.Index(4), 0);
        bool isThin = cluster.Thickness == CloudClusters.Thickness.Thin;
        if (isThin)
            cloud.Scale = new(ThinSize);
        else
            Cover(cloud, squares, random.Range(.85f, 1.2f));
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
        float rise = terrain.GetHeight(squares) - Flat;
        // Over cliffs and trees, the height and the scale grow with each world unit by which the land rises above flat land.
        float height = rise > 0 ? .25f + .65f * rise : GetHeightOverFlatLand(squares, cloud.Position);
        float scale = rise > 0 ? 1.25f + .35f * rise : flatScale;
        cloud.Position = cloud.Position with { Y = height };
        cloud.Scale = new(ThickWidth, scale, ThickWidth);
    }

    /// <summary>Returns the height of a thick cloud over flat land. Beside cliffs and trees it is higher, to leave no gap to the clouds over them.</summary>
    float GetHeightOverFlatLand(RectF squares, Vector3 position)
    {
        // How far beside its area a cloud takes the land into account, the share of the land's height by which it rises, and how far it sinks at most.
        const float margin = 1.5f, riseShare = .4f, deepestDip = .35f;
        float near = terrain.GetHeight(squares.Grow(margin));
        // Far from cliffs and trees, the clouds form gentle waves. The factors only have to differ, so that there is no regular pattern.
        float wave = .5f + .25f * (MathF.Sin(position.X * .31f) + MathF.Sin(position.Z * .27f + position.X * .12f));
        float dip = deepestDip * MathF.Max(0, Flat - near) * wave;
        return riseShare * near - dip;
    }
}
