using Corvane.World;

namespace Corvane.Town;

/// <summary>The ground of a locked district: a translucent cover, and a border that looks like a rope.</summary>
/// <remarks>This part draws the cover. The other one draws the border, parts of which belong to two districts.</remarks>
public sealed partial class CityDistrictArea : Component, IArea, IEditable
{
    /// <summary>The coarseness of the drawn curves. A larger value gives fewer points.</summary>
    const float STEP = .05f;

    static readonly ShaderValueName Tint = "_Color";

    /// <summary>The smallest possible outline: two corners with two control points each.</summary>
    static readonly Vector3[] DefaultOutline = [new(-1, 0, 1), new(0, 0, 1), new(1, 0, 1), new(1, 0, -1), new(0, 0, -1), new(-1, 0, -1)];

    readonly MeshRenderer _meshRenderer = new() { CastsShadow = false, SortingLayer = GlobalContent.LockedCitySortingLayer };
    readonly Color _nextColor;
    Vector3[] _points;
    Mesh? _mesh;

    /// <param name="points">The outline, relative to the object. Three points for each corner: the corner itself between its two control points.</param>
    /// <param name="isSandy">Whether the ground is sand. The warm colour that marks the next district isn't used there, because it would be invisible.</param>
    public CityDistrictArea(Vector3[] points, bool isSandy = false)
    {
        _nextColor = isSandy ? GlobalContent.instance!.lockedCityAreaColor : GlobalContent.instance!.nextCityAreaColor;
        _points = OrDefault(points);
        _meshRenderer.Material = Own(new Material(DistrictShaders.Veil));
        _borderRenderer.Material = Own(new Material(DistrictShaders.Rope));
        UpdateLook();
        With = [_meshRenderer, Collider];
        Children = [new SceneObject("Border") { Position = new(0, -BorderDepth, 0), Components = [_borderRenderer] }];
        Own(() => _mesh?.Dispose());
        Own(() => _border?.Dispose());
    }

    /// <summary>The collider that receives clicks on the ground of the locked district.</summary>
    public MeshCollider Collider { get; } = new();

    /// <summary>Whether this is the next district that the player can unlock. It has flags along its whole border and, except on sand, a warm colour.</summary>
    public bool IsNext
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            UpdateLook();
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

    /// <summary>Changes the outline without drawing it. Only for tools that edit the town. They must then call <see cref="SetDirty"/>.</summary>
    public void SetPoints(Vector3[] points) => _points = points;

    /// <summary>Draws a changed outline, including the borders that other districts share with it.</summary>
    public void SetDirty()
    {
        UpdateMesh();
        UpdateAllBorders();
    }

    /// <summary>Draws the area while the town is edited, with the default outline if its own has too few points.</summary>
    public void DoValidate()
    {
        _points = OrDefault(_points);
        UpdateMesh();
    }

    /// <summary>Hides the area while the town is edited, because it would cover the ground. Does nothing in the game.</summary>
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

    void UpdateLook()
    {
        _meshRenderer.Values.Set(Tint, IsNext ? _nextColor : GlobalContent.instance!.lockedCityAreaColor);
        _borderRenderer.Material!.SetKeyword("FLAGS", IsNext);
    }
}
