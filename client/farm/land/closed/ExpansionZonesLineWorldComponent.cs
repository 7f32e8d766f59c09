using Corvane.World;

namespace Corvane.Farm;

/// <summary>Shows a grid on open land and dashed lines around closed land, while the player is placing an entity or building roads.</summary>
public sealed class ExpansionZonesLineWorldComponent : WorldComponent<ExpansionZonesLineWorldComponent>
{
    const float Thickness = .2f;

    /// <summary>How much the texture coordinate increases per cell of a line. Higher values make the dashes shorter.</summary>
    const float Repeats = 5;

    static readonly Shader Line = new("Zone lines", """
        #pragma blend alpha
        #pragma depth read
        #pragma cull off

        vec4 Paint(Point p)
        {
            // The dashes run along the longer side of the strip.
            float dash = smoothstep(0.30, 0.34, abs(fract((p.uv0.x + p.uv0.y) * 0.3) - 0.5));
            return vec4(1.0, 0.98, 0.9, 1.0) * (0.85 * (1.0 - dash));
        }
        """);

    readonly MeshRenderer _renderer = new() { CastsShadow = false, SortingOrder = 1 };

    /// <summary>The grid on open land. It also owns the mesh of the lines around closed land.</summary>
    LandGrid? _grid;

    public ExpansionZonesLineWorldComponent()
    {
        With = [_renderer];
        _renderer.Material = material;
        // Turns the mesh, whose x and y are farm cells, so that it covers the ground.
        Object.Position = new(0, .07f, 0);
        Object.Rotation = Rotation.FromDegrees(90, 0, 0);
        Object.Scale = new(1, -1, 1);
    }

    public Material material { get; } = new(Line) { Name = "Zone lines" };

    public void ShowZones()
    {
        if (GameScenePlayerMap.Get(Scene) is not { } map)
            return;
        HideZones();
        _grid = map.Object.AddChild(new LandGrid());
        _renderer.Mesh = _grid.Own(CreateMesh(Strips(ClosedAreas)));
    }

    public void HideZones()
    {
        _grid.DestroyObject();
        _renderer.Mesh = null;
    }

    protected override void OnDestroy()
    {
        HideZones();
        material.Dispose();
    }

    static IEnumerable<RectInt> ClosedAreas => GlobalConfigs.Instance.homeScene.expansions
        .Where((_, id) => Expansions.InstanceReadonly.GetState((ExpansionId)id) == Expansions.UnlockState.Locked)
        .Select(area => area.rect);

    /// <summary>Returns the lines around areas, as four thin rectangles for each area. A whole side that two areas share is returned once.</summary>
    internal static IEnumerable<RectF> Strips(IEnumerable<RectInt> areas) => areas.SelectMany(area =>
    {
        float left = area.x - Thickness / 2, bottom = area.y - Thickness / 2;
        return new RectF[]
        {
            new(left, bottom, area.width, Thickness), new(left, bottom + area.height, area.width, Thickness),
            new(left, bottom, Thickness, area.height), new(left + area.width, bottom, Thickness, area.height),
        };
    }).Distinct();

    static Mesh CreateMesh(IEnumerable<RectF> strips)
    {
        var builder = new MeshBuilder();
        foreach (var strip in strips)
        {
            var size = strip.Size * Repeats;
            builder.AddQuad(new(strip.X, strip.Y, 0), new(strip.Right, strip.Y, 0), new(strip.X, strip.Top, 0), new(strip.Right, strip.Top, 0),
                default, default, default, new(size.X, 0, 0, 0), new(0, size.Y, 0, 0), new(size, 0, 0));
        }
        Mesh? mesh = null;
        builder.FillMesh(ref mesh);
        return mesh!;
    }
}
