using Corvane.World;

namespace Corvane.Games;

/// <summary>Draws the clouds over a map, and beyond its edges as far as one sees.</summary>
public sealed class ExpeditionDrawClouds : Component
{
    /// <summary>Seconds in which clouds come and go.</summary>
    const float ComeTime = .5f, GoTime = .9f;

    /// <summary>Thin clouds keep to themselves: before them stands what the player can reach.</summary>
    const float ThinSize = .56f;

    static readonly Material Thick = new(CreateShader("Clouds", "", 1)), Thin = new(CreateShader("ThinClouds", "#pragma blend alpha", .5f));

    readonly CloudClusters _clusters;
    readonly ExpeditionTerrain _land;

    /// <summary>By their size.</summary>
    readonly Model[] _models;
    readonly Dictionary<CloudClusters.Cluster, SceneObject> _clouds = [];

    ExpeditionDrawClouds(ExpeditionSceneGrid grid, ExpeditionTerrain land, Model[] models)
    {
        (_land, _models) = (land, models);
        var reach = land.Reach;
        var cells = new RectInt((int)(reach.Min.X / ExpeditionSceneGrid.CELL_SIZE), (int)(reach.Min.Y / ExpeditionSceneGrid.CELL_SIZE), (int)(reach.Size.X / ExpeditionSceneGrid.CELL_SIZE), (int)(reach.Size.Y / ExpeditionSceneGrid.CELL_SIZE));
        _clusters = new(cells, cell => GetThickness(grid, cell));
    }

    /// <param name="grid">Tells where the clouds are.</param>
    /// <param name="land">It lies under them.</param>
    public static async Task<ExpeditionDrawClouds> Create(ExpeditionSceneGrid grid, ExpeditionTerrain land) =>
        new(grid, land, await Task.WhenAll(Enumerable.Range(1, CloudClusters.LargestSize).Select(size => App.Assets.LoadAsync<Model>($"cloudBank{size}"))));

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
            var size = cloud.Scale;
            cloud.Scale = default;
            cloud.ScaleTo(size, ComeTime, Ease.OutQuad);
        }
    }

    /// <summary>Beyond the map it is as at its edge, but not for long.</summary>
    static CloudClusters.Thickness GetThickness(ExpeditionSceneGrid grid, Vector2Int cell)
    {
        const int Seen = 8, Edge = 3;
        var map = grid.gridRect;
        var nearest = new Vector2Int(Math.Clamp(cell.x, map.x, map.xMax - 1), Math.Clamp(cell.y, map.y, map.yMax - 1));
        int outside = Math.Max(Math.Abs(cell.x - nearest.x), Math.Abs(cell.y - nearest.y));
        ref readonly var ground = ref grid[nearest];
        return ground.HasClouds && !ground.HasFlag(ExpeditionSceneGrid.Flags.Frontier) || outside >= Seen + Edge ? CloudClusters.Thickness.Thick
            : ground.HasClouds || outside >= Seen ? CloudClusters.Thickness.Thin
            : CloudClusters.Thickness.None;
    }

    SceneObject Build(CloudClusters.Cluster cluster)
    {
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
            (part.Material, part.CastsShadow) = (isThin ? Thin : Thick, false);
        return cloud;
    }

    /// <summary>Cliffs and trees are hidden as well. Over flat land the clouds lie in wide hills.</summary>
    /// <param name="cloud">Where it shall be.</param>
    /// <param name="squares">That it covers.</param>
    /// <param name="thickness">Usually 1.</param>
    void Cover(SceneObject cloud, RectF squares, float thickness)
    {
        const float Flat = 1, Deepest = .9f, Beside = 1.5f;
        var at = cloud.Position;
        if (_land.GetHeight(squares) - Flat is > 0 and var rise)
            (at.Y, thickness) = (.2f + .4f * rise, 1.3f + .3f * rise);
        else
        {
            // Beside a high one there would be a gap.
            float flatness = MathF.Max(0, Flat - _land.GetHeight(RectF.FromCorners(squares.Min - new Vector2(Beside), squares.Max + new Vector2(Beside))));
            at.Y = -Deepest * flatness * (.5f + .25f * (MathF.Sin(at.X * .31f) + MathF.Sin(at.Z * .27f + at.X * .12f)));
        }
        (cloud.Position, cloud.Scale) = (at, new(1, thickness, 1));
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
            // Deep down between them they are blue, and where they look away from the sun.
            float light = clamp(0.2 + 0.5 * p.normal.y + 0.35 * dot(p.normal, ToSun.xyz), 0.0, 1.0) * smoothstep(-0.4, 0.9, p.position.y);
            return vec4(mix(vec3(0.66, 0.75, 0.92), vec3(1.0), light), 1.0) * {{strength}};
        }
        """));
}
