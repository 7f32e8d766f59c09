/*
 * Builds one mesh from all decal groups and chooses the renderer's materials. Creation and
 * validation both run GenerateMaterials before the base class does its part, and Recalculate fills
 * the mesh. Both go through the groups in the same order, so a submesh and a material copy with
 * the same index belong together.
 */
namespace Corvane.Streets;

/// <summary>Small pictures that lie scattered on the ground: leaves, puddles, pebbles. All of one texture are drawn with one material.</summary>
public sealed class DecalArea : RuntimeGeneratedMesh
{
    static readonly ShaderValueName MainTexture = "_MainTex";

    readonly List<Material> _copies = [];

    public DecalGroup[] decals { get; set; } = [];

    public required Material material { get; init; }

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

    /// <summary>Each group is a submesh, also when there is nothing in it.</summary>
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
        // Removes the texture that an earlier run may have set for the whole renderer.
        renderer.Values.Clear();
        Texture[] textures = [.. decals.Select(group => group.sprite?.Texture ?? Bitmap.White)];
        // Textures A, A, B give three copies, one per group, to match the submeshes. A, A gives
        // none: the shared material stays unchanged, and the renderer's values carry the texture.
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
