using Corvane.World;

namespace Corvane.Streets;

/// <summary>The mesh of one part of the ground.</summary>
public abstract class CityPolygon
{
    /// <summary>Keys of the submeshes.</summary>
    public enum CityPolygonMeshMaterial
    {
        Road,
        Curbsides,
        Marker,
    }

    Mesh? _mesh;
    IReadOnlyList<Material> _materials = [];

    /// <summary>It doesn't show how things are now.</summary>
    public bool Dirty { get; set; }

    /// <summary>Points of an outline on ten units; 0 leaves it to the description.</summary>
    public float Quality { get; set; }

    public Mesh? Mesh => _mesh;

    /// <summary>Shows the mesh.</summary>
    public SceneObject? SceneObject
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    /// <summary>Finds out what others need to know of it before any of them is built.</summary>
    public void Prepare()
    {
        if (Dirty)
            OnPrepare();
    }

    public void Build(CityBuilder.VisibleModes mode)
    {
        if (!Dirty)
            return;
        Dirty = false;
        var builder = new MeshBuilder();
        Generate(builder, mode);
        int[]? keys = builder.FillMesh(ref _mesh);
        var config = CityBuilderConfig.instance!;
        _materials = [.. (keys?.Select(key => config.roadmaterials[key]) ?? [config.material]).Select(material => App.Assets.Get<Material>(material.guid))];
        Show();
    }

    /// <summary>Frees the mesh and what shows it.</summary>
    public void DestroyPolygon()
    {
        SceneObject.Alive()?.Destroy();
        _mesh?.Dispose();
        _mesh = null;
    }

    protected virtual void OnPrepare() { }

    protected abstract void Generate(MeshBuilder meshBuilder, CityBuilder.VisibleModes mode);

    void Show()
    {
        if (SceneObject.Alive() is not { } thing)
            return;
        var renderer = thing.GetOrAdd<MeshRenderer>();
        (renderer.Mesh, renderer.Materials, renderer.CastsShadow) = (_mesh, _materials, false);
    }
}
