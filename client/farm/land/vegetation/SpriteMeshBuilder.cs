namespace Corvane.Farm;

/// <summary>Collects upright sprites that stand on the terrain, and creates one mesh from them for <see cref="VegetationShaders"/>.</summary>
/// <remarks>
/// All vertices of a sprite are above its root, and the shader moves them apart. Their heights only enlarge the bounds of the mesh. Channel 0 of the
/// texture coordinates contains the position in the texture, channel 1 the offset from the root to the corner, and channel 2 the state of the land.
/// </remarks>
/// <param name="height">The minimum height of the mesh's bounds.</param>
sealed class SpriteMeshBuilder(float height)
{
    /// <summary>The size of one pixel of a sprite, in cells.</summary>
    const float PixelSize = 1 / 1000f;

    readonly List<Vector3> _positions = [], _landStates = [];
    readonly List<Vector2> _uvs = [], _corners = [];
    readonly List<int> _triangles = [];

    /// <summary>The width and the height of the largest sprites.</summary>
    Vector2 _reach;

    /// <param name="scale">The number of cells that 1000 pixels of the sprite cover, in width and height.</param>
    /// <param name="landState">The district, the piece of land, and whether the sprite moves in the wind, as the shader expects them.</param>
    public void AddSprite(Vector3 root, Sprite look, Vector2 scale, Vector3 landState)
    {
        int first = _positions.Count;
        Vector3 high = root with { Y = height }, low = root with { Y = 0 };
        _positions.AddRange([high, high, low, low]);
        _landStates.AddRange([landState, landState, landState, landState]);

        var textureSize = new Vector2(look.Texture.Width, look.Texture.Height);
        Vector2 from = look.Pixels.Min / textureSize, to = look.Pixels.Max / textureSize;
        _uvs.AddRange([from, new(to.X, from.Y), new(from.X, to.Y), to]);

        var size = scale * look.Pixels.Size * PixelSize;
        float side = size.X / 2;
        _corners.AddRange([new(-side, 0), new(side, 0), new(-side, size.Y), new(side, size.Y)]);
        _reach = Vector2.Max(_reach, size);
        // The corners are: lower left, lower right, upper left, upper right.
        _triangles.AddRange([first, first + 2, first + 1, first + 2, first + 3, first + 1]);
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
        // The shader draws the sprites around their roots, so the bounds must be larger than the mesh.
        var margin = new Vector3(_reach.X, 0, _reach.X);
        var top = Vector3.Max(mesh.Bounds.Max, mesh.Bounds.Min with { Y = _reach.Y });
        mesh.Bounds = new(mesh.Bounds.Min - margin, top + margin);
        return mesh;
    }
}
