namespace Corvane.Farm;

/// <summary>Collects upright sprites that stand on the terrain, and creates one mesh from them for <see cref="VegetationShaders"/>.</summary>
/// <remarks>All four vertices of a sprite are at its root, where it stands. The shader moves them to the corners, so that it always faces the camera.</remarks>
/// <param name="height">The minimum height of the mesh's bounds.</param>
sealed class SpriteMeshBuilder(float height)
{
    readonly List<Vector3> _positions = [];
    readonly List<int> _triangles = [];

    // What the shader reads for each vertex: its position in the texture, its offset from the root of the sprite, and the land on which the sprite stands.
    readonly List<Vector2> _uvs = [], _corners = [];
    readonly List<Vector3> _landStates = [];

    /// <summary>The width of the widest sprite and the height of the highest one, in cells.</summary>
    Vector2 _largest;

    /// <param name="size">The width and the height of the sprite, in cells.</param>
    /// <param name="district">The id of the town's district, or -1 outside all districts.</param>
    /// <param name="expansion">The id of the farm's land, or -1 outside all land.</param>
    /// <param name="animated">Whether the sprite moves in the wind.</param>
    public void AddSprite(Vector3 root, Sprite look, Vector2 size, int district, int expansion, bool animated)
    {
        // The corners are always in this order: lower left, lower right, upper left, upper right.
        int first = _positions.Count;
        _triangles.AddRange([first, first + 2, first + 1, first + 2, first + 3, first + 1]);
        float side = size.X / 2;
        _corners.AddRange([new(-side, 0), new(side, 0), new(-side, size.Y), new(side, size.Y)]);
        var uv = look.UV;
        _uvs.AddRange([uv.Min, new(uv.Right, uv.Y), new(uv.X, uv.Top), uv.Max]);
        // For the shader, 0 is the ground outside all land.
        var landState = new Vector3(district, expansion + 1, animated ? 1 : 0);
        _landStates.AddRange([landState, landState, landState, landState]);
        // The shader ignores these heights. They only make the bounds of the mesh at least as high as they must be.
        Vector3 high = root with { Y = height }, low = root with { Y = 0 };
        _positions.AddRange([high, high, low, low]);
        _largest = Vector2.Max(_largest, size);
    }

    public Mesh? Build(string name)
    {
        if (_positions.Count == 0)
            return null;
        var mesh = new Mesh(name);
        mesh.SetPositions(_positions.ToArray());
        mesh.SetUV(0, _uvs.ToArray());
        mesh.SetUV(1, _corners.ToArray());
        mesh.SetUV(2, _landStates.ToArray());
        mesh.SetTriangles(_triangles.ToArray());
        // So far, the bounds don't consider the width and the height of the sprites, because the shader adds them.
        var (min, max) = (mesh.Bounds.Min, mesh.Bounds.Max);
        var margin = new Vector3(_largest.X, 0, _largest.X);
        mesh.Bounds = new(min - margin, max with { Y = MathF.Max(max.Y, _largest.Y) } + margin);
        return mesh;
    }
}
