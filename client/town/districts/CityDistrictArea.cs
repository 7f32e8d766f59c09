using Corvane.World;

namespace Corvane.Town;

/// <summary>The ground of a closed district: a shade over it, and a ribbon around it. Where two districts meet there is one ribbon.</summary>
public sealed class CityDistrictArea : Component, IArea, IEditable
{
    const float STEP = .05f;

    /// <summary>Half the width of the ribbon.</summary>
    const float BORDER_SIZE = .25f;

    static readonly ShaderValueName Tint = "_Color";

    static readonly Vector3[] DefaultOutline = [new(-1, 0, 1), new(0, 0, 1), new(1, 0, 1), new(1, 0, -1), new(0, 0, -1), new(-1, 0, -1)];

    static readonly Shader Shade = new("Closed district", """
        #pragma blend alpha
        #pragma depth read
        #pragma cull off

        uniform vec4 _Color;

        vec4 Paint(Point p)
        {
            return vec4(_Color.rgb * 0.24, 0.24);
        }
        """);

    static readonly Shader Ribbon = new("District ribbon", """
        #pragma light on
        #pragma blend alpha
        #pragma depth read
        #pragma cull off

        vec4 Paint(Point p)
        {
            float side = abs(p.uv0.y - 0.5) * 2.0;
            float fold = 0.5 + 0.5 * sin(p.uv0.x * 5.0);
            vec3 silk = mix(vec3(0.80, 0.22, 0.19), vec3(0.93, 0.38, 0.33), fold);
            silk = mix(silk, vec3(1.0, 0.85, 0.55), smoothstep(0.66, 0.7, side) - smoothstep(0.82, 0.86, side));
            float cover = 1.0 - smoothstep(0.94, 1.0, side);
            return vec4(silk * cover, cover);
        }
        """);

    readonly MeshRenderer _meshRenderer = new() { CastsShadow = false, SortingLayer = GlobalContent.LockedCitySortingLayer };
    readonly MeshRenderer _borderRenderer = new() { CastsShadow = false, SortingLayer = GlobalContent.LockedCitySortingLayer, SortingOrder = 1 };
    Vector3[] _points;
    Mesh? _mesh, _border;

    /// <param name="points">The outline, as offsets from its place: three for each corner, of which the outer ones bend the line before and after it.</param>
    public CityDistrictArea(Vector3[] points)
    {
        _points = points.Length < 6 ? DefaultOutline : points;
        _meshRenderer.Material = Own(new Material(Shade));
        _meshRenderer.Values.Set(Tint, GlobalContent.instance!.lockedCityAreaColor);
        _borderRenderer.Material = Own(new Material(Ribbon));
        With = [_meshRenderer, Collider];
        Children = [new SceneObject("Border") { Components = [_borderRenderer] }];
        Own(() =>
        {
            _mesh?.Dispose();
            _border?.Dispose();
        });
    }

    /// <summary>It has the shape of the ground.</summary>
    public MeshCollider Collider { get; } = new();

    public void SetVisible(bool visible) => _meshRenderer.Enabled = _borderRenderer.Enabled = visible;

    /// <summary>Replaces the outline. <see cref="SetDirty"/> then shows it.</summary>
    public void SetPoints(Vector3[] points) => _points = points;

    /// <summary>The outline has changed, and with it the borders of the neighbours.</summary>
    public void SetDirty()
    {
        UpdateMesh();
        UpdateAllBorders();
    }

    /// <summary>Gives back an outline to one that has lost it.</summary>
    public void DoValidate()
    {
        if (_points.Length < DefaultOutline.Length)
            _points = DefaultOutline;
        UpdateMesh();
    }

    public void UpdateMesh()
    {
        Vector3[] outline = [.. MeshBuilder.GetCurvePoints(_points, STEP, isLoop: true)];
        if (outline.Length >= 3)
        {
            var (places, triangles) = MeshBuilder.GetMeshData(outline);
            var builder = new MeshBuilder();
            builder.AddPoints(places, triangles, null, Color.White);
            builder.FillMesh(ref _mesh);
            _meshRenderer.Mesh = Collider.Mesh = _mesh;
        }
        UpdateBorder();
    }

    /// <summary>The running game draws it when all districts are there. While the town is edited, it would hide what it lies on.</summary>
    protected override void OnCreate()
    {
        if (Object.Scene is not { IsPlaying: false })
            return;
        DoValidate();
        Collider.Enabled = false;
        SetVisible(false);
    }

    /// <summary>Those of all districts, in their order.</summary>
    CityDistrictArea[] GetAreas() => Object.Parent?.Parent?.AllBelow<CityDistrictArea>(inactive: true).ToArray() ?? [this];

    void UpdateAllBorders()
    {
        foreach (var area in GetAreas())
            if (area != this)
                area.UpdateBorder();
    }

    void UpdateBorder()
    {
        var areas = GetAreas();
        var later = areas[(Array.IndexOf(areas, this) + 1)..];
        var builder = new MeshBuilder();
        foreach (var curve in MeshBuilder.GetCurves(_points, (start, end) => !IsSharedWith(later, start, end), isLoop: true))
        {
            if (curve == null)
                continue;
            builder.StartPair();
            foreach (var (right, left, offset) in curve.Stripe(STEP, 0, 1, BORDER_SIZE))
                builder.AddPair(right, left, Vector3.UnitY, new(offset, 0, 0, 0), new(offset, 1, 0, 0), Color.White);
        }
        if (builder.VertexCount == 0)
            return;
        builder.FillMesh(ref _border);
        _borderRenderer.Mesh = _border;
    }

    /// <summary>A neighbour that comes later draws that border.</summary>
    static bool IsSharedWith(CityDistrictArea[] areas, Vector3 start, Vector3 end) =>
        Array.Exists(areas, area => area._points.Contains(start)) && Array.Exists(areas, area => area._points.Contains(end));
}
