using Corvane.World;

namespace Corvane.Town;

/// <summary>The ground of a locked district: a translucent cover, and a border that looks like a rope. Neighbouring districts share one border.</summary>
public sealed class CityDistrictArea : Component, IArea, IEditable
{
    /// <summary>Half the width of the border's mesh, in world units. It leaves space for the flags that hang from the rope.</summary>
    internal const float BORDER_SIZE = .25f;

    /// <summary>The coarseness of the drawn curves. A larger value gives fewer points.</summary>
    const float STEP = .05f;

    /// <summary>How far the border is below the district's cover, in world units. The border stays above grass and sand, but below water and streets.</summary>
    const float BorderDepth = .045f;

    static readonly ShaderValueName Tint = "_Color";

    /// <summary>The smallest possible outline: two corners with two control points each.</summary>
    static readonly Vector3[] DefaultOutline = [new(-1, 0, 1), new(0, 0, 1), new(1, 0, 1), new(1, 0, -1), new(0, 0, -1), new(-1, 0, -1)];

    readonly MeshRenderer _meshRenderer = new() { CastsShadow = false, SortingLayer = GlobalContent.LockedCitySortingLayer };
    readonly MeshRenderer _borderRenderer = new() { CastsShadow = false, SortingLayer = GlobalContent.LockedCitySortingLayer, SortingOrder = 1 };
    readonly Color _warmVeil;
    Vector3[] _points;
    Mesh? _mesh, _border;

    /// <param name="points">The outline, relative to the object. Three points for each corner: the corner itself between its two control points.</param>
    /// <param name="isSandy">Whether the ground is sand. The warm colour that marks the next district isn't used there, because it would be invisible.</param>
    public CityDistrictArea(Vector3[] points, bool isSandy = false)
    {
        _warmVeil = isSandy ? GlobalContent.instance!.lockedCityAreaColor : GlobalContent.instance!.nextCityAreaColor;
        _points = OrDefault(points);
        _meshRenderer.Material = Own(new Material(DistrictShaders.Veil));
        _borderRenderer.Material = Own(new Material(DistrictShaders.Rope));
        ShowNext(false);
        With = [_meshRenderer, Collider];
        Children = [new SceneObject("Border") { Position = new(0, -BorderDepth, 0), Components = [_borderRenderer] }];
        Own(() =>
        {
            _mesh?.Dispose();
            _border?.Dispose();
        });
    }

    /// <summary>The collider that receives clicks on the ground of the locked district.</summary>
    public MeshCollider Collider { get; } = new();

    /// <summary>Whether this is the next district that the player can unlock. It has a warm colour, and flags along its whole border.</summary>
    public bool IsNext
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            ShowNext(value);
            UpdateAllBorders();
        }
    }

    public void SetVisible(bool visible) => _meshRenderer.Enabled = _borderRenderer.Enabled = visible;

    /// <summary>Draws the ground and the border of this area. Called when the district appears in the game.</summary>
    public void UpdateMesh()
    {
        Vector3[] outline = [.. MeshBuilder.GetCurvePoints(_points, STEP, isLoop: true)];
        if (outline.Length >= 3)
        {
            var (positions, triangles) = MeshBuilder.GetMeshData(outline);
            var builder = new MeshBuilder();
            builder.AddPoints(positions, triangles, null, Color.White);
            builder.FillMesh(ref _mesh);
            _meshRenderer.Mesh = Collider.Mesh = _mesh;
        }
        UpdateBorder();
    }

    // The next three methods are only for tools that edit the town.

    public void SetPoints(Vector3[] points) => _points = points;

    /// <summary>Draws a changed outline, including the borders that other districts share with it.</summary>
    public void SetDirty()
    {
        UpdateMesh();
        UpdateAllBorders();
    }

    /// <summary>Draws the area, with the default outline if its own has too few points.</summary>
    public void DoValidate()
    {
        _points = OrDefault(_points);
        UpdateMesh();
    }

    /// <summary>Hides the area while the town is edited, because it would cover the ground. Has no effect in the game.</summary>
    protected override void OnCreate()
    {
        if (Object.Scene is not { IsPlaying: false })
            return;
        DoValidate();
        Collider.Enabled = false;
        SetVisible(false);
    }

    /// <summary>Returns an outline, or the default one if it has fewer than two corners.</summary>
    static Vector3[] OrDefault(Vector3[] points) => points.Length < DefaultOutline.Length ? DefaultOutline : points;

    /// <summary>Returns the areas of all districts, in their order. An area is a child of its district, and all districts have the same parent.</summary>
    CityDistrictArea[] GetAreas() => Object.Parent?.Parent?.AllBelow<CityDistrictArea>(inactive: true).ToArray() ?? [this];

    /// <summary>Returns the areas that draw the parts of the border that they share with this one. Each part is drawn only once.</summary>
    /// <remarks>The next district to unlock draws its whole border, because only it has flags. Other shared parts belong to the last district.</remarks>
    CityDistrictArea[] GetAreasWithPriority()
    {
        var areas = GetAreas();
        int own = Array.IndexOf(areas, this);
        return IsNext ? [] : [.. areas.Where((area, i) => i > own || area.IsNext)];
    }

    void UpdateAllBorders()
    {
        foreach (var area in GetAreas())
            area.UpdateBorder();
    }

    /// <summary>Draws the border, without the parts that another area draws.</summary>
    void UpdateBorder()
    {
        var others = GetAreasWithPriority();
        var builder = new MeshBuilder();
        foreach (var curve in MeshBuilder.GetCurves(_points, (start, end) => !IsSharedWith(others, start, end), isLoop: true))
        {
            if (curve == null)
                continue;
            builder.StartPair();
            foreach (var (right, left, offset) in curve.Stripe(STEP, 0, 1, BORDER_SIZE))
                builder.AddPair(right, left, Vector3.UnitY, new(offset, 0, 0, 0), new(offset, 1, 0, 0), Color.White);
        }
        bool isEmpty = builder.VertexCount == 0;
        if (!isEmpty)
            builder.FillMesh(ref _border);
        _borderRenderer.Mesh = isEmpty ? null : _border;
    }

    void ShowNext(bool isNext)
    {
        _meshRenderer.Values.Set(Tint, isNext ? _warmVeil : GlobalContent.instance!.lockedCityAreaColor);
        _borderRenderer.Material!.SetKeyword("FLAGS", isNext);
    }

    /// <summary>Returns whether other areas draw the border between two corners. They do if both corners belong to them, too, even to different ones.</summary>
    /// <remarks>Compares the points exactly. So all areas must have the same origin, and neighbours must have identical corners.</remarks>
    static bool IsSharedWith(CityDistrictArea[] areas, Vector3 start, Vector3 end) =>
        Array.Exists(areas, area => area._points.Contains(start)) && Array.Exists(areas, area => area._points.Contains(end));
}
