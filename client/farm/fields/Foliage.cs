using Corvane.World;

namespace Corvane.Farm;

/// <summary>How plants are drawn: the wind moves them, and light runs over those that can be harvested. The graphics card does it all.</summary>
static class Foliage
{
    static readonly Vector3 GleamColor = new(1, .93f, .62f);

    /// <summary>Crops root in the soil of their field, trees in the ground.</summary>
    static readonly Material
        Crop = Create(sway: .09f, roots: .13f),
        RipeCrop = Create(sway: .14f, roots: .13f, gleam: .42f),
        Tree = Create(sway: .022f, roots: 0),
        RipeTree = Create(sway: .03f, roots: 0, gleam: .2f);

    /// <summary>What grows wild.</summary>
    static readonly Material Wild = Create(sway: .045f, roots: 0);

    public static void DressWild(SceneObject land)
    {
        foreach (var renderer in land.AllBelow<MeshRenderer>())
            if (renderer.Object.Name is "tree" or "woods" or "reeds" or "bush" or "flowers" or "oak" or "pine" or "linden")
                renderer.Material = Wild;
    }

    /// <summary>Lets a whole thing move in the wind.</summary>
    public static void DressPlant(SceneObject plant)
    {
        foreach (var renderer in plant.AllBelow<MeshRenderer>())
            renderer.Material = Wild;
    }

    public static void DressCrop(SceneObject plant, bool ripe)
    {
        Dress(plant, ripe ? RipeCrop : Crop);
        if (ripe)
            plant.Add(new GrownCropAnimation());
    }

    public static void DressTree(SceneObject tree, bool ripe) => Dress(tree, ripe ? RipeTree : Tree);

    static void Dress(SceneObject plant, Material material)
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
