namespace Corvane;

/// <summary>A flat, upright picture in the world, cut out of a sprite. Only the areas inside its <see cref="colliderPaths"/> receive clicks.</summary>
/// <remarks>The picture is created only once, when the component has data and is in a scene. Later changes have no effect.</remarks>
public sealed class PrefabHelper : Component
{
    static readonly ShaderValueName MainTex = "_MainTex";
    static readonly Material ColoringMaterial = new(Shader.Sprite) { Name = "ColoringMaterial" };

    /// <summary>The factor by which upright things look shorter, because the camera always looks down at about 30 degrees.</summary>
    static readonly float Foreshortening = MathF.Cos(MathF.PI / 6);

    CutOutShape _shape = new([], [], []);
    bool _initialized;

    /// <summary>The size of the picture, as a multiple of the size of its shape.</summary>
    public float Scale { get; init; } = 1;

    /// <summary>Whether the picture is mirrored horizontally.</summary>
    public bool flip { get; init; }

    /// <summary>Pictures with a higher number are in front of others.</summary>
    public int sortingOrder { get; init; }

    /// <summary>The sprite. If null, the shape is white.</summary>
    public Sprite? sprite { get; private set; }

    /// <summary>The closed outlines of the areas that receive clicks, scaled, mirrored, and reduced in height by <see cref="Foreshortening"/>.</summary>
    public Vector2[][] colliderPaths { get; private set; } = [];

    // The shape, before it is scaled and mirrored. The first array contains the position of each vertex within the sprite, from 0 to 1.
    public Vector2[] uv => _shape.UV;
    public Vector3[] vertices => _shape.Vertices;
    public int[] triangles => _shape.Triangles;

    /// <summary>The part of the texture that the sprite covers, from 0 to 1. Without a sprite, a white texture is used completely.</summary>
    RectF TextureRect => sprite?.UV ?? new(0, 0, 1, 1);

    /// <summary>Sets the sprite, its shape and the areas that receive clicks.</summary>
    /// <param name="mesh">The shape to which the sprite is cut.</param>
    /// <param name="textureUV">The texture coordinates of each vertex, which can't be read from the mesh.</param>
    /// <param name="paths">The <see cref="colliderPaths"/>.</param>
    public PrefabHelper SetData(Sprite? sprite, Mesh mesh, Vector2[] textureUV, params Vector2[][] paths)
    {
        this.sprite = sprite;
        colliderPaths = paths;
        _shape = CutOutShape.Create(mesh, textureUV, TextureRect);
        return this;
    }

    protected override void OnCreate() => Init();
    protected override void OnStart() => Init(); // The data may have been set since OnCreate.

    /// <summary>Creates the picture, unless it exists or has no data yet. Callers only need this if they set the data after the first update.</summary>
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

    /// <summary>Creates a mesh of the picture, for a sprite that covers this part of its texture. The caller must dispose it.</summary>
    public Mesh GenerateMesh(RectF textureRect) => _shape.CreateMesh(Object.Name, new(flip ? -Scale : Scale, Scale, Scale), textureRect);

    /// <summary>Gives an outline its real height.</summary>
    static Vector2[] MakeUpright(Vector2[] outline) => Array.ConvertAll(outline, point => point with { Y = point.Y / Foreshortening });
}
