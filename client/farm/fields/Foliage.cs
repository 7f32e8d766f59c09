using Corvane.World;

namespace Corvane.Farm;

/// <summary>Assigns the materials of plants. They make plants sway in the wind, and make a gleam run over those that can be harvested.</summary>
static class Foliage
{
    static readonly Vector3 GleamColor = new(1, .93f, .62f);

    /// <summary>The materials of crops and trees. The lowest part of a crop doesn't sway, because it is in the soil of its field.</summary>
    static readonly Material
        Crop = Create(sway: .09f, roots: .13f),
        RipeCrop = Create(sway: .14f, roots: .13f, gleam: .42f),
        Tree = Create(sway: .022f, roots: 0),
        RipeTree = Create(sway: .03f, roots: 0, gleam: .2f);

    static readonly Material Wild = Create(sway: .045f, roots: 0);

    public static void PrepareWildPlants(SceneObject land)
    {
        foreach (var renderer in land.AllBelow<MeshRenderer>())
            if (renderer.Object.Name is "tree" or "woods" or "reeds" or "bush" or "flowers" or "oak" or "pine" or "linden")
                renderer.Material = Wild;
    }

    /// <summary>Makes all parts of an object sway in the wind like a wild plant.</summary>
    public static void PrepareWildPlant(SceneObject plant)
    {
        foreach (var renderer in plant.AllBelow<MeshRenderer>())
            renderer.Material = Wild;
    }

    public static void PrepareCrop(SceneObject plant, bool ripe)
    {
        SetMaterial(plant, ripe ? RipeCrop : Crop);
        if (ripe)
            plant.Add(new GrownCropAnimation());
    }

    public static void PrepareTree(SceneObject tree, bool ripe) => SetMaterial(tree, ripe ? RipeTree : Tree);

    static void SetMaterial(SceneObject plant, Material material)
    {
        foreach (var renderer in plant.AllBelow<MeshRenderer>(inactive: true))
            renderer.Material = material;
    }

    static Material Create(float sway, float roots, float gleam = 0)
    {
        var material = new Material(Shader.Model) { Name = "Foliage" };
        material.Values.Set("_Sway", new Vector4(sway, roots, 0, 0));
        if (gleam > 0)
            material.Values.Set("_Gleam", new Vector4(gleam * GleamColor, roots));
        return material;
    }
}
