using Corvane.World;

namespace Corvane.Games;

/// <summary>Draws the clouds over a map, and beyond its edges as far as one sees.</summary>
public sealed class ExpeditionDrawClouds : Component
{
    /// <summary>Seconds in which clouds come and go.</summary>
    const float ComeTime = .5f, GoTime = .9f;

    /// <summary>How wide a cloud is, in its own cells. They have to overlap.</summary>
    const float Width = 1.9f;

    static readonly Material Thick = new(CreateShader("Clouds", "", 1)), Thin = new(CreateShader("ThinClouds", "#pragma blend alpha", .66f));

    readonly CloudClusters _clusters;
    readonly Model[] _models;
    readonly Dictionary<CloudClusters.Cluster, SceneObject> _clouds = [];

    ExpeditionDrawClouds(ExpeditionSceneGrid grid, RectF reach, Model[] models)
    {
        _models = models;
        var cells = new RectInt((int)(reach.Min.X / ExpeditionSceneGrid.CELL_SIZE), (int)(reach.Min.Y / ExpeditionSceneGrid.CELL_SIZE), (int)(reach.Size.X / ExpeditionSceneGrid.CELL_SIZE), (int)(reach.Size.Y / ExpeditionSceneGrid.CELL_SIZE));
        var map = grid.gridRect;
        _clusters = new(cells, cell =>
        {
            // Beyond the map it is as at its edge.
            ref readonly var nearest = ref grid[new(Math.Clamp(cell.x, map.x, map.xMax - 1), Math.Clamp(cell.y, map.y, map.yMax - 1))];
            return nearest.HasFlag(ExpeditionSceneGrid.Flags.Frontier) ? CloudClusters.Thickness.Thin : nearest.HasClouds ? CloudClusters.Thickness.Thick : CloudClusters.Thickness.None;
        });
    }

    /// <param name="grid">Tells where the clouds are.</param>
    /// <param name="reach">The land that can be seen, in squares.</param>
    public static async Task<ExpeditionDrawClouds> Create(ExpeditionSceneGrid grid, RectF reach) =>
        new(grid, reach, await Task.WhenAll(Enumerable.Range(1, 3).Select(kind => App.Assets.LoadAsync<Model>($"cloudCover{kind}"))));

    public void Refresh()
    {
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
            float size = cloud.Scale.X;
            cloud.Scale = default;
            cloud.ScaleTo(size, ComeTime, Ease.OutQuad);
        }
    }

    SceneObject Build(CloudClusters.Cluster cluster)
    {
        var random = new ScatterRandom(cluster.Size, cluster.Anchor.x, cluster.Anchor.y, 5);
        var cloud = _models[random.Index(_models.Length)].Build();
        var middle = cluster.Cells.ToFloatRect().Center * ExpeditionSceneGrid.CELL_SIZE;
        cloud.Position = FieldSpace.ToWorld(middle);
        cloud.Angles = new(0, random.Range(0, 360), 0);
        cloud.Scale = new(cluster.Size * ExpeditionSceneGrid.CELL_SIZE * Width * .3f);
        foreach (var part in cloud.AllBelow<MeshRenderer>())
            (part.Material, part.CastsShadow) = cluster.Thickness == CloudClusters.Thickness.Thin ? (Thin, false) : (Thick, true);
        return cloud;
    }

    static Shader CreateShader(string name, string blend, float strength) => new(name, FormattableString.Invariant($$"""
        #pragma light on
        {{blend}}
        #pragma depth on

        void Move(inout Point p)
        {
            p.position.x += 0.08 * sin(Time.x * 0.85 + dot(p.position.xz, vec2(0.7, 0.45)));
        }

        vec4 Paint(Point p)
        {
            return p.color * {{strength}};
        }
        """));
}
