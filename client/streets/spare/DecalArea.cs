namespace Corvane.Streets;

/// <summary>Small pictures scattered over an area, such as grass, flowers and pebbles. All of them are drawn as one mesh.</summary>
/// <remarks>The pictures stand upright on the xy plane of the object. Rotate the object by <see cref="OnGround"/> to make this plane the ground.</remarks>
public sealed class DecalArea : RuntimeGeneratedMesh
{
    static readonly ShaderValueName MainTexture = "_MainTex";

    /// <summary>The object's rotation at which the pictures stand upright on the ground, in degrees.</summary>
    public static readonly Vector3 OnGround = new(90, 0, 0);

    /// <summary>The copies of <see cref="material"/>, one for each group. Empty if all pictures are in one texture, because they then share it.</summary>
    readonly List<Material> _copies = [];

    /// <summary>The pictures with their positions. After a change, call <see cref="RuntimeGeneratedMesh.DoValidate"/>.</summary>
    public DecalGroup[] decals { get; set; } = [];

    public required Material material { get; init; }

    /// <summary>The radius of the circle in which editing tools scatter pictures, in world units. This class doesn't use it.</summary>
    public float radius { get; set; } = 5;

    protected override void OnDestroy()
    {
        base.OnDestroy();
        FreeCopies();
    }

    /// <summary>Builds the materials, and the mesh with one submesh for each group.</summary>
    protected override void Recalculate()
    {
        GenerateMaterials();
        base.Recalculate();
        var vertices = new List<Vector3>();
        var uvs = new List<Vector2>();
        for (int i = 0; i < decals.Length; i++)
            mesh!.SetTriangles(decals[i].Generate(vertices, uvs), i);
        mesh!.SetPositions(vertices.ToArray());
        mesh.SetUV(0, uvs.ToArray());
    }

    void GenerateMaterials()
    {
        FreeCopies();
        var renderer = Object.GetOrAdd<MeshRenderer>();
        renderer.Values.Clear();
        Texture[] textures = [.. decals.Select(group => group.sprite?.Texture ?? Bitmap.White)];
        bool isShared = textures.Distinct().Count() <= 1;
        if (isShared)
            renderer.Values.Set(MainTexture, textures.FirstOrDefault(Bitmap.White));
        else
            _copies.AddRange(textures.Select(CopyMaterial));
        renderer.Materials = isShared ? [material] : _copies;
    }

    Material CopyMaterial(Texture texture)
    {
        var copy = material.Copy();
        copy.Values.Set(MainTexture, texture);
        return copy;
    }

    void FreeCopies()
    {
        _copies.ForEach(copy => copy.Dispose());
        _copies.Clear();
    }
}
