using Corvane.World;

namespace Corvane.Streets;

/// <summary>Builds and shows the mesh of one part of the streets: a road, a crossroads or a paved area.</summary>
public abstract class CityPolygon
{
    /// <summary>The parts of a mesh that have different materials. The values are the keys of the submeshes.</summary>
    public enum CityPolygonMeshMaterial
    {
        Road,
        Curbsides,
        Marker,
    }

    Mesh? _mesh;
    IReadOnlyList<Material> _materials = [];

    /// <summary>Whether something has changed, so that the mesh must be built again.</summary>
    public bool Dirty { get; set; }

    /// <summary>How finely the outline of an area is drawn: 5 is enough for straight edges, and 50 for circles. 0 uses the setting of the surface.</summary>
    public float Quality { get; set; }

    public Mesh? Mesh => _mesh;

    /// <summary>The object that shows the mesh, or null. Gets a renderer if it has none.</summary>
    public SceneObject? SceneObject
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    /// <summary>Computes what neighbours need, if the polygon is <see cref="Dirty"/>. All polygons must be prepared before the first one is built.</summary>
    public void Prepare()
    {
        if (Dirty)
            OnPrepare();
    }

    /// <summary>Builds the mesh again if it is <see cref="Dirty"/>, and shows it. The mode chooses parts of the streets, such as roads and kerbs.</summary>
    public void Build(CityBuilder.VisibleModes mode)
    {
        if (!Dirty)
            return;
        Dirty = false;
        var builder = new MeshBuilder();
        Generate(builder, mode);
        int[]? submeshes = builder.FillMesh(ref _mesh);
        var config = CityBuilderConfig.instance!;
        // A single submesh has no key, and always the same material.
        var materials = submeshes == null ? [config.material] : submeshes.Select(key => config.roadmaterials[key]);
        _materials = [.. materials.Select(material => App.Assets.Get<Material>(material.guid))];
        Show();
    }

    public void DestroyPolygon()
    {
        SceneObject.Alive()?.Destroy();
        _mesh?.Dispose();
        _mesh = null;
    }

    /// <summary>Computes what neighbouring polygons need, such as the curve of a road, and resets what they have changed here.</summary>
    protected virtual void OnPrepare() { }

    protected abstract void Generate(MeshBuilder meshBuilder, CityBuilder.VisibleModes mode);

    void Show()
    {
        if (SceneObject.Alive() is not { } thing)
            return;
        var renderer = thing.GetOrAdd<MeshRenderer>();
        renderer.Mesh = _mesh;
        renderer.Materials = _materials;
        renderer.CastsShadow = false;
    }
}
