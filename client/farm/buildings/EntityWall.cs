using Corvane.World;

namespace Corvane.Farm;

/// <summary>A wall around a construction site, with a shadow and a scaffolding.</summary>
public class EntityWall : Component
{
    /// <summary>The time in which the wall sinks into the ground, in seconds.</summary>
    const float HideDuration = .7f;

    /// <summary>The vector from the wall to the outer edge of its shadow, and the height of the shadow above the ground.</summary>
    static readonly Vector3 ShadowReach = new(.6f, 0, .3f), ShadowHeight = new(0, .04f, 0);

    readonly MeshBuilder _meshBuilder = new(hasNormal: true);
    readonly Mesh _shadow;
    Mesh _mesh;

    /// <summary>The material, which is the same for all walls. It belongs to its asset pack, so the wall never disposes it.</summary>
    Material? _material;

    bool _hasScaffolding;

    public EntityWall() => (_mesh, _shadow) = (Own(new Mesh("wall")), Own(new Mesh("wall shadow")));

    protected EntityWallInstanceData InstanceData { get; private set; } = new();

    public static EntityWall Create(EntityWallInstanceData data, SceneObject parent)
    {
        var wall = new EntityWall { Object = { Name = "EntityWall" } };
        parent.AddChild(wall);
        // The points of the wall are relative to the building's position, but not to its rotation.
        wall.Object.WorldRotation = Quaternion.Identity;
        wall.Build(data);
        return wall;
    }

    /// <summary>Rebuilds the wall from new data. It appears once its material has loaded.</summary>
    public void Build(EntityWallInstanceData data)
    {
        InstanceData = data;
        CreateScaffolding().Forget();
        if (data.data == null)
            Clear();
        else
            BuildWall(data, data.data).Forget();
    }

    public void Clear()
    {
        _mesh.Clear();
        _shadow.Clear();
    }

    /// <summary>Lowers the wall into the ground, then destroys it.</summary>
    public async Task Hide()
    {
        await this.Animate(0, 1, HideDuration, progress => Object.Scale = new(1, 1 - progress, 1)).Ended;
        Object.Destroy();
    }

    public static Task<Material?> LoadMaterial(EntityWallData data) => data.material.Load();

    /// <summary>Creates the scaffolding once. Only previews rebuild a wall with other data, and they override this method.</summary>
    protected virtual async Task CreateScaffolding()
    {
        if (_hasScaffolding || InstanceData.scaffoldingView.IsNull())
            return;
        _hasScaffolding = true;
        await App.Assets.BuildAsync(InstanceData.scaffoldingView.guid, Object);
    }

    async Task BuildWall(EntityWallInstanceData instance, EntityWallData data)
    {
        _material ??= await LoadMaterial(data);
        // If the wall was rebuilt while the material was loading, the newer call does the rest.
        if (IsDestroyed || InstanceData != instance)
            return;
        var points = instance.positions;
        bool loop = WallSection.IsLoop(points, instance.loop);
        var sections = WallSection.Create(points, data.width, loop);
        WallSection.AddWall(_meshBuilder, sections, data.height, data.uvshift);
        if (!loop && points.Length > 1)
            AddEnds(points, sections, data);
        // The builder only replaces the reference if it is null.
        _meshBuilder.FillMesh(ref _mesh!, recalculateNormals: true);
        var renderer = Object.GetOrAdd<MeshRenderer>();
        renderer.Mesh = _mesh;
        renderer.Material = _material;
        renderer.CastsShadow = false;
        CreateShadow(points, loop);
    }

    /// <summary>Closes the two ends of a wall that isn't a loop.</summary>
    void AddEnds(Vector3[] points, List<WallSection> sections, EntityWallData data)
    {
        var (right, left, _) = sections[0];
        AddEnd(left, right, outwards: points[0] - points[1], data.height, textureFrom: data.width, textureTo: 0);
        (right, left, _) = sections[^1];
        AddEnd(right, left, outwards: points[^1] - points[^2], data.height, textureFrom: 0, textureTo: data.width);
    }

    void AddEnd(Vector3 from, Vector3 to, Vector3 outwards, float height, float textureFrom, float textureTo)
    {
        const float TextureTop = .5f;
        var up = new Vector3(0, height, 0);
        _meshBuilder.AddQuad(from, to, from + up, to + up, outwards.Normalized(), Color.White,
            new(textureFrom, 0, 0, 0), new(textureTo, 0, 0, 0), new(textureFrom, TextureTop, 0, 0), new(textureTo, TextureTop, 0, 0));
    }

    /// <summary>Creates the shadow: a strip on the ground that begins at the wall and fades out away from the sun.</summary>
    void CreateShadow(Vector3[] points, bool loop)
    {
        // Each point of the wall has two vertices: one at the wall, and then one at the outer edge of the shadow.
        var feet = points.Select(point => point with { Y = 0 });
        _shadow.Clear();
        _shadow.SetPositions([.. feet.SelectMany(foot => (Vector3[])[foot, foot + ShadowReach])]);
        _shadow.SetColors([.. points.SelectMany(_ => (Color[])[Color.White, Color.White.Fade(0)])]);
        var triangles = new List<int>();
        int parts = loop ? points.Length : points.Length - 1;
        for (int i = 0; i < parts; i++)
        {
            int here = 2 * i, next = 2 * ((i + 1) % points.Length);
            triangles.AddRange([here, next + 1, here + 1, here, next, next + 1]);
        }
        _shadow.SetTriangles(triangles.ToArray());
        var renderer = Object.Get<ShadowRenderer>() ?? Object.Add(new ShadowRenderer { shadowType = ShadowRenderer.ShadowType.Mesh, offset = ShadowHeight });
        renderer.SetInternalMesh(_shadow);
    }
}
