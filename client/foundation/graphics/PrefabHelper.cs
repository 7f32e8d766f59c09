namespace Corvane;

/// <summary>A flat sprite in the world that is cut out along an outline. The player can click it.</summary>
/// <remarks>Set the properties, then call <see cref="SetData"/> once. Today's farm has none, but later events can add them. The gallery shows some.</remarks>
public sealed class PrefabHelper : Component
{
    /// <summary>The height of an upright object, divided by the height at which the camera sees it from 30 degrees above: 1 / cos(30°).</summary>
    const float Upright = 1.1547f;

    static readonly ShaderValueName MainTex = "_MainTex";
    static readonly Material ColoringMaterial = new(Shader.Sprite) { Name = "ColoringMaterial" };

    bool _initialized;

    public float Scale { get; init; } = 1;

    /// <summary>Whether the sprite is mirrored horizontally.</summary>
    public bool flip { get; init; }

    public int sortingOrder { get; init; }

    /// <summary>The sprite. If null, the shape is white.</summary>
    public Sprite? sprite { get; private set; }

    /// <summary>The corners of the shape, without <see cref="Scale"/> and <see cref="flip"/>.</summary>
    public Vector3[] vertices { get; private set; } = [];

    /// <summary>The texture coordinates of each vertex, relative to the sprite, from 0 to 1. They don't depend on its place in the texture.</summary>
    public Vector2[] uv { get; private set; } = [];

    public int[] triangles { get; private set; } = [];

    public Vector2[][] colliderPaths { get; private set; } = [];

    /// <summary>The part of the texture that the sprite covers, from 0 to 1. Without a sprite, a white texture is used completely.</summary>
    RectF TextureRect => sprite?.UV ?? new(0, 0, 1, 1);

    /// <summary>Sets the shape of the sprite and the areas that the player can click.</summary>
    /// <param name="textureUV">The texture coordinates of each vertex, relative to the whole texture.</param>
    /// <param name="paths">The closed outlines of these areas, as the camera sees them: already scaled and mirrored.</param>
    public PrefabHelper SetData(Sprite? sprite, Mesh mesh, Vector2[] textureUV, params Vector2[][] paths)
    {
        this.sprite = sprite;
        colliderPaths = paths;
        vertices = mesh.Positions.ToArray();
        triangles = mesh.Triangles().ToArray();
        var rect = TextureRect;
        uv = Array.ConvertAll(textureUV, point => (point - rect.Min) / rect.Size);
        Init();
        return this;
    }

    /// <summary>Creates the renderer and the collider. Called by <see cref="SetData"/>. Further calls have no effect.</summary>
    public void Init()
    {
        if (_initialized || vertices.Length == 0)
            return;
        _initialized = true;
        if (colliderPaths.Length > 0)
            Object.GetOrAdd<FlatCollider>().SetOutlines(Array.ConvertAll(colliderPaths, MakeUpright));
        var renderer = Object.GetOrAdd<MeshRenderer>();
        renderer.Mesh = Own(GenerateMesh(TextureRect));
        renderer.Material = ColoringMaterial;
        renderer.CastsShadow = false;
        renderer.SortingOrder = sortingOrder;
        renderer.SlotValues(0).Set(MainTex, sprite?.Texture ?? Bitmap.White);
    }

    /// <summary>Creates a mesh of the shape, for a sprite that covers the given part of its texture. The caller must dispose it.</summary>
    public Mesh GenerateMesh(RectF textureRect)
    {
        var mesh = new Mesh(Object.Name);
        mesh.SetPositions(Array.ConvertAll(vertices, point => point * new Vector3(flip ? -Scale : Scale, Scale, Scale)));
        mesh.SetUV(0, Array.ConvertAll(uv, point => point * textureRect.Size + textureRect.Min));
        mesh.SetTriangles(triangles);
        return mesh;
    }

    static Vector2[] MakeUpright(Vector2[] outline) => Array.ConvertAll(outline, point => point with { Y = point.Y * Upright });
}
