using Corvane.World;

namespace Corvane.Farm;

/// <summary>A wall around a construction site, with a shadow and a scaffolding.</summary>
public class EntityWall : Component
{
    readonly MeshBuilder _meshBuilder = new(hasNormal: true);
    readonly Mesh _mesh, _shadow;

    /// <summary>The material, or null until it has loaded. All walls have the same one. It belongs to its asset pack, so the wall never disposes it.</summary>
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

    /// <summary>Rebuilds the wall and its shadow from new data. They appear once the material has loaded. The scaffolding is created only once.</summary>
    public void Build(EntityWallInstanceData data)
    {
        InstanceData = data;
        CreateScaffolding().Forget();
        if (data.data is { } look)
            BuildWall(data, look).Forget();
        else
            Clear();
    }

    public void Clear()
    {
        _mesh.Clear();
        _shadow.Clear();
    }

    /// <summary>Lowers the wall into the ground, then destroys it.</summary>
    public async Task Hide()
    {
        await this.Animate(0, 1, .7f, progress => Object.Scale = new(1, 1 - progress, 1)).Ended;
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

    async Task BuildWall(EntityWallInstanceData instance, EntityWallData look)
    {
        _material ??= await LoadMaterial(look);
        // If the wall was rebuilt while the material was loading, the newer call does the rest.
        if (IsDestroyed || InstanceData != instance)
            return;
        bool loop = WallSection.IsLoop(instance.positions, instance.loop);
        CreateMesh(instance.positions, loop, look);
        CreateShadow(instance.positions, loop);
    }

    void CreateMesh(Vector3[] points, bool loop, EntityWallData look)
    {
        var sections = WallSection.Create(points, look.width, loop);
        WallSection.AddWall(_meshBuilder, sections, look.height, look.uvshift);
        if (!loop && sections is [var first, .., var last])
        {
            AddEnd(first.Left, first.Right, look.height, textureFrom: look.width, textureTo: 0);
            AddEnd(last.Right, last.Left, look.height, textureFrom: 0, textureTo: look.width);
        }
        // The builder fills this mesh. It would only create one if the variable were null.
        Mesh? mesh = _mesh;
        _meshBuilder.FillMesh(ref mesh, recalculateNormals: true);
        var renderer = Object.GetOrAdd<MeshRenderer>();
        renderer.Mesh = mesh;
        renderer.Material = _material;
        renderer.CastsShadow = false;
    }

    /// <summary>Closes an end of a wall that isn't a loop.</summary>
    void AddEnd(Vector3 from, Vector3 to, float height, float textureFrom, float textureTo)
    {
        var up = new Vector3(0, height, 0);
        _meshBuilder.AddQuad(from, to, from + up, to + up, normal: default, Color.White,
            new(textureFrom, 0, 0, 0), new(textureTo, 0, 0, 0), new(textureFrom, .5f, 0, 0), new(textureTo, .5f, 0, 0));
    }

    /// <summary>Creates the shadow: a strip on the ground that begins at the wall and fades out away from the sun.</summary>
    void CreateShadow(Vector3[] points, bool loop)
    {
        // From the wall to the outer edge of the shadow, in world units.
        var reach = new Vector3(.6f, 0, .3f);
        Vector3[] inner = [.. (loop ? points.Append(points[0]) : points).Select(point => point with { Y = 0 })];
        Vector3[] outer = [.. inner.Select(point => point + reach)];
        int count = inner.Length;
        _shadow.Clear();
        _shadow.SetPositions([.. inner, .. outer]);
        _shadow.SetColors([.. Enumerable.Repeat(Color.White, count), .. Enumerable.Repeat(Color.White.Fade(0), count)]);
        // Two triangles for each part of the strip, between the points i and i + 1 of both edges.
        _shadow.SetTriangles([.. inner.Skip(1).SelectMany((_, i) => (int[])[i, count + i + 1, count + i, i, i + 1, count + i + 1])]);
        // Slightly above the ground, which would otherwise hide the shadow.
        var renderer = Object.Get<ShadowRenderer>() ?? Object.Add(new ShadowRenderer { shadowType = ShadowRenderer.ShadowType.Mesh, offset = new(0, .04f, 0) });
        renderer.SetInternalMesh(_shadow);
    }
}
