using Corvane.World;

namespace Corvane.Farm;

/// <summary>Shows a grid on open land and dashed lines around closed land, while the player is placing an entity or building roads.</summary>
public sealed class ExpansionZonesLineWorldComponent : WorldComponent<ExpansionZonesLineWorldComponent>
{
    /// <summary>The height of the grid above the ground. It is enough to show the grid on top of the soil of fields.</summary>
    const float GridHeight = .12f;

    /// <summary>The width of the dashed lines, in cells.</summary>
    const float Thickness = .2f;

    /// <summary>How much the texture coordinates increase per cell. The shader draws .3 dashes per unit, so there are 1.5 dashes per cell.</summary>
    const float Repeats = 5;

    static readonly Color GridColor = Color.Hex(0xC9EE94);
    static readonly Shader Line = new("Zone lines", """
        #pragma blend alpha
        #pragma depth read
        #pragma cull off

        vec4 Paint(Point p)
        {
            // With the sum of both coordinates, the dashes run along horizontal and vertical lines alike.
            float dash = smoothstep(0.30, 0.34, abs(fract((p.uv0.x + p.uv0.y) * 0.3) - 0.5));
            return vec4(1.0, 0.98, 0.9, 1.0) * (0.85 * (1.0 - dash));
        }
        """);

    readonly MeshRenderer _renderer = new() { CastsShadow = false, SortingOrder = 1 };
    SceneObject? _grid;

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
        var cells = GetAreas(Expansions.UnlockState.Unlocked).Select(area => GroundMarks.Lines(area, GridColor));
        _grid = new("Grid") { Position = new(0, GridHeight, 0), Children = [.. cells] };
        map.Object.AddChild(_grid);
        _renderer.Mesh = CreateMesh(Strips(GetAreas(Expansions.UnlockState.Locked)));
    }

    public void HideZones()
    {
        _grid?.Destroy();
        _renderer.Mesh?.Dispose();
        _renderer.Mesh = null;
    }

    protected override void OnDestroy()
    {
        HideZones();
        material.Dispose();
    }

    static IEnumerable<RectInt> GetAreas(Expansions.UnlockState state) => GlobalConfigs.Instance.homeScene.expansions
        .Where((_, id) => Expansions.InstanceReadonly.GetState((ExpansionId)id) == state)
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
            var uv = strip.Size * Repeats;
            builder.AddQuad(
                p0: new(strip.X, strip.Y, 0), p1: new(strip.Right, strip.Y, 0), p2: new(strip.X, strip.Top, 0), p3: new(strip.Right, strip.Top, 0),
                normal: default, color: default,
                uv0: default, uv1: new(uv.X, 0, 0, 0), uv2: new(0, uv.Y, 0, 0), uv3: new(uv, 0, 0));
        }
        Mesh? mesh = null;
        builder.FillMesh(ref mesh);
        return mesh!;
    }
}
