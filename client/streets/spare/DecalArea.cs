namespace Corvane.Streets;

/// <summary>Small pictures scattered over an area, such as grass, flowers and pebbles. If all of them are in one texture, they share a material.</summary>
/// <remarks>The pictures stand upright on the xy plane of the object. Rotate the object by <see cref="OnGround"/> to make this plane the ground.</remarks>
public sealed class DecalArea : RuntimeGeneratedMesh
{
    static readonly ShaderValueName MainTexture = "_MainTex";

    /// <summary>The object's rotation at which the pictures stand upright on the ground, in degrees.</summary>
    public static readonly Vector3 OnGround = new(90, 0, 0);

    readonly List<Material> _copies = [];

    public DecalGroup[] decals { get; set; } = [];

    public required Material material { get; init; }

    /// <summary>The radius of the circle in which editing tools scatter pictures, in world units.</summary>
    public float radius { get; set; } = 5;

    public override void DoValidate()
    {
        GenerateMaterials();
        base.DoValidate();
    }

    protected override void OnCreate()
    {
        GenerateMaterials();
        base.OnCreate();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        FreeCopies();
    }

    /// <summary>Builds the mesh, with one submesh for each element of <see cref="decals"/>.</summary>
    protected override void Recalculate()
    {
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
        var renderer = Object.GetOrAdd<MeshRenderer>();
        FreeCopies();
        renderer.Values.Clear();
        Texture[] textures = [.. decals.Select(group => group.sprite?.Texture ?? Bitmap.White)];
        if (textures.Distinct().Count() > 1)
            foreach (var texture in textures)
            {
                var copy = material.Copy();
                copy.Values.Set(MainTexture, texture);
                _copies.Add(copy);
            }
        else
            renderer.Values.Set(MainTexture, textures.FirstOrDefault(Bitmap.White));
        renderer.Materials = _copies.Count > 0 ? _copies : [material];
    }

    void FreeCopies()
    {
        foreach (var copy in _copies)
            copy.Dispose();
        _copies.Clear();
    }
}
