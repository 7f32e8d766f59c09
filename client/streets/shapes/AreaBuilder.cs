namespace Corvane.Streets;

/// <summary>Draws a single paved area, such as the yard of a building.</summary>
/// <remarks>Needs <see cref="CityBuilderConfig.Init"/>. The derived <see cref="SlicedAreaBuilder"/> draws an area that lies on another one.</remarks>
public class AreaBuilder : Component, IBuilder, IEditable
{
    readonly MeshRenderer _renderer = new() { CastsShadow = false };

    /// <summary>The area as it was last drawn, or null. It owns the mesh that the renderer shows.</summary>
    AreaCityPolygon? _polygon;

    public AreaBuilder() => With = [_renderer];

    /// <summary>The surface and the outline, whose points are relative to this object.</summary>
    public AreaNode? area { get; set; }

    /// <summary>Whether the area is drawn as soon as this object is added to a scene. Otherwise, it appears with the first <see cref="Rebuild"/>.</summary>
    public bool generateOnAwake { get; init; }

    /// <summary>How finely the outline is drawn. Higher values keep more points; 0 uses the setting of the surface.</summary>
    public float quality { get; init; }

    /// <summary>Whether the area is included when the size of its parent is computed.</summary>
    public bool ExpandBounds { get => !_renderer.IgnoresGroup; set => _renderer.IgnoresGroup = !value; }

    /// <summary>Whether there is an area with enough points to draw.</summary>
    public bool IsInitialize => area is { points.Length: > 2 };

    public static AreaBuilder Create(AreaData data, SceneObject parent)
    {
        var builder = parent.AddChild(new AreaBuilder { area = data.node, quality = data.quality });
        builder.Object.Name = $"Area#{parent.Children.Count}";
        builder.Object.Layer = GlobalContent.TerrainLayer;
        builder.Object.Position = data.position;
        builder.Object.WorldRotation = Quaternion.Identity;
        builder.Rebuild(forceRebuild: true);
        return builder;
    }

    /// <summary>Replaces an <see cref="area"/> that is missing or has too few points with a small oval, which editors can then change.</summary>
    public void Init()
    {
        if (IsInitialize)
            return;
        area = CreateArea();
        area.surf = CityBuilderConfig.instance!.GetFirstAreaDesc(Node.NodeType.AreaNode);
        // Two corners, each between its two control points.
        area.points = [new(-1, 0, 1), new(0, 0, 1), new(1, 0, 1), new(1, 0, -1), new(0, 0, -1), new(-1, 0, -1)];
    }

    /// <summary>Draws the area again if that is forced. Areas can't tell whether they have changed, so they ignore calls that only draw changes.</summary>
    public void Rebuild(bool forceRebuild)
    {
        if (IsDestroyed || !forceRebuild)
            return;
        Init();
        _polygon?.DestroyPolygon();
        _polygon = new(area!) { Dirty = true, Quality = quality };
        _polygon.Build(CityBuilder.VisibleModes.All);
        _renderer.Mesh = _polygon.Mesh;
        _renderer.Material = App.Assets.Get<Material>(CityBuilderConfig.instance!.areaMaterial.guid);
    }

    private protected virtual AreaNode CreateArea() => new();

    protected override void OnCreate() => Rebuild(forceRebuild: generateOnAwake);

    protected override void OnDestroy() => _polygon?.DestroyPolygon();
}
