namespace Corvane;

/// <summary>A flat picture, cut out along its shape, that stands in the world and can be tapped.</summary>
public sealed class PrefabHelper : Component
{
    /// <summary>The camera looks down on upright pictures; so much taller they keep their looks.</summary>
    const float Upright = 1.1547f;

    static readonly ShaderValueName MainTex = "_MainTex";
    static readonly Material ColoringMaterial = new(Shader.Sprite) { Name = "ColoringMaterial" };

    bool _initialized;

    /// <summary>Multiplies its size.</summary>
    public float Scale { get; init; } = 1;

    /// <summary>Mirrors it to the left.</summary>
    public bool flip { get; init; }

    /// <summary>Without one, the shape is white.</summary>
    public Sprite? sprite { get; private set; }

    public int sortingOrder { get; init; }

    public Vector3[] vertices { get; private set; } = [];

    /// <summary>For each vertex its place in the sprite, from 0 to 1.</summary>
    public Vector2[] uv { get; private set; } = [];

    public int[] triangles { get; private set; } = [];

    /// <summary>Closed outlines that can be tapped.</summary>
    public Vector2[][] colliderPaths { get; private set; } = [];

    /// <summary>Takes over a shape that was cut out of a texture.</summary>
    /// <param name="sprite">The picture.</param>
    /// <param name="mesh">Its corners and triangles.</param>
    /// <param name="textureUV">Where each corner lies in the whole texture.</param>
    /// <param name="paths">Outlines that can be tapped.</param>
    public PrefabHelper SetData(Sprite? sprite, Mesh mesh, Vector2[] textureUV, params Vector2[][] paths)
    {
        var rect = RectOf(sprite);
        (this.sprite, colliderPaths) = (sprite, paths);
        (vertices, triangles) = (mesh.Positions.ToArray(), mesh.Triangles().ToArray());
        uv = Array.ConvertAll(textureUV, point => (point - rect.Min) / rect.Size);
        return this;
    }

    /// <summary>Builds what is seen, once.</summary>
    public void Init()
    {
        if (_initialized || vertices.Length == 0)
            return;
        _initialized = true;
        if (colliderPaths.Length > 0)
            Object.GetOrAdd<FlatCollider>().SetOutlines(Array.ConvertAll(colliderPaths, path => Array.ConvertAll(path, point => point with { Y = point.Y * Upright })));
        var renderer = Object.GetOrAdd<MeshRenderer>();
        renderer.Mesh = Own(GenerateMesh(RectOf(sprite)));
        renderer.Material = ColoringMaterial;
        renderer.CastsShadow = false;
        renderer.SortingOrder = sortingOrder;
        renderer.SlotValues(0).Set(MainTex, sprite?.Texture ?? Bitmap.White);
    }

    /// <param name="textureRect">Where in its texture the sprite lies, from 0 to 1.</param>
    public Mesh GenerateMesh(RectF textureRect)
    {
        var mesh = new Mesh(Object.Name);
        mesh.SetPositions(Array.ConvertAll(vertices, point => point * new Vector3(flip ? -Scale : Scale, Scale, Scale)));
        mesh.SetUV(0, Array.ConvertAll(uv, point => point * textureRect.Size + textureRect.Min));
        mesh.SetTriangles(triangles);
        return mesh;
    }

    protected override void OnCreate() => Init();

    static RectF RectOf(Sprite? sprite)
    {
        if (sprite == null)
            return new(0, 0, 1, 1);
        var (pixels, texture) = (sprite.Pixels, sprite.Texture);
        return new(pixels.X / texture.Width, pixels.Y / texture.Height, pixels.Width / texture.Width, pixels.Height / texture.Height);
    }
}
