namespace Corvane;

/// <summary>A flat picture in the world: a sprite that is cut to a shape. The player can click it.</summary>
/// <remarks>The picture is created only once. Later changes of the properties have no effect.</remarks>
public sealed class PrefabHelper : Component
{
    static readonly ShaderValueName MainTex = "_MainTex";
    static readonly Material ColoringMaterial = new(Shader.Sprite) { Name = "ColoringMaterial" };

    bool _initialized;

    /// <summary>The size of the picture, as a multiple of the size of its <see cref="vertices"/>.</summary>
    public float Scale { get; init; } = 1;

    /// <summary>Whether the picture is mirrored horizontally.</summary>
    public bool flip { get; init; }

    /// <summary>Pictures with a higher number are in front of others.</summary>
    public int sortingOrder { get; init; }

    /// <summary>The sprite. If null, the shape is white.</summary>
    public Sprite? sprite { get; private set; }

    /// <summary>The corners of the shape, before it is scaled and mirrored.</summary>
    public Vector3[] vertices { get; private set; } = [];

    /// <summary>The position of each vertex within the sprite, from 0 to 1. <see cref="GenerateMesh"/> converts it to texture coordinates.</summary>
    public Vector2[] uv { get; private set; } = [];

    public int[] triangles { get; private set; } = [];

    /// <summary>The closed outlines of the areas that the player can click, as the camera sees them: already scaled and mirrored.</summary>
    public Vector2[][] colliderPaths { get; private set; } = [];

    /// <summary>The part of the texture that the sprite covers, from 0 to 1. Without a sprite, a white texture is used completely.</summary>
    RectF TextureRect => sprite?.UV ?? new(0, 0, 1, 1);

    /// <summary>Sets the sprite, its shape and the areas that the player can click.</summary>
    /// <param name="mesh">The shape to which the sprite is cut.</param>
    /// <param name="textureUV">The texture coordinates of each vertex.</param>
    /// <param name="paths">The <see cref="colliderPaths"/>.</param>
    public PrefabHelper SetData(Sprite? sprite, Mesh mesh, Vector2[] textureUV, params Vector2[][] paths)
    {
        this.sprite = sprite;
        colliderPaths = paths;
        vertices = mesh.Positions.ToArray();
        triangles = mesh.Triangles().ToArray();
        uv = Array.ConvertAll(textureUV, point => (point - TextureRect.Min) / TextureRect.Size);
        return this;
    }

    protected override void OnCreate() => Init();
    protected override void OnStart() => Init();

    /// <summary>Creates the picture if <see cref="SetData"/> was called. Also called when the object is added to a scene, and before its first update.</summary>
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

    /// <summary>Creates a mesh of the shape, scaled and mirrored, for a sprite that covers this part of its texture. The caller must dispose it.</summary>
    public Mesh GenerateMesh(RectF textureRect)
    {
        var scale = new Vector3(flip ? -Scale : Scale, Scale, Scale);
        var mesh = new Mesh(Object.Name);
        mesh.SetPositions(Array.ConvertAll(vertices, point => point * scale));
        mesh.SetUV(0, Array.ConvertAll(uv, point => point * textureRect.Size + textureRect.Min));
        mesh.SetTriangles(triangles);
        return mesh;
    }

    /// <summary>Makes an outline taller, because the camera looks down at 30 degrees and sees upright things shortened.</summary>
    static Vector2[] MakeUpright(Vector2[] outline) => Array.ConvertAll(outline, point => point with { Y = point.Y / MathF.Cos(MathF.PI / 6) });
}
