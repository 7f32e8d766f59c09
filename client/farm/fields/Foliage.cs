using Corvane.World;

namespace Corvane.Farm;

/// <summary>Assigns the materials of plants. They make plants sway in the wind, and make a gleam run over those that can be harvested.</summary>
static class Foliage
{
    /// <summary>The height of the soil in a field, in world units. Crops don't sway below it.</summary>
    const float Soil = .13f;

    static readonly Vector3 GleamColor = new(1, .93f, .62f);

    /// <summary>The parts of the land that sway in the wind. Those of forests are "tree" and "woods", all others have the name of their model.</summary>
    static readonly HashSet<string> WildPlants = ["tree", "woods", "reeds", "bush", "flowers", "oak", "pine", "linden"];

    static readonly Material
        Crop = Create(sway: .09f, roots: Soil),
        RipeCrop = Create(sway: .14f, roots: Soil, gleam: .42f),
        Tree = Create(sway: .022f),
        RipeTree = Create(sway: .03f, gleam: .2f),
        Wild = Create(sway: .045f);

    public static void PrepareWildPlants(SceneObject land)
    {
        foreach (var renderer in land.AllBelow<MeshRenderer>())
            if (WildPlants.Contains(renderer.Object.Name))
                renderer.Material = Wild;
    }

    public static void PrepareWildPlant(SceneObject plant) => SetMaterial(plant, Wild);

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

    /// <param name="sway">How far the wind moves a point that is one unit above the roots, in world units.</param>
    /// <param name="roots">The height up to which the plant neither sways nor gleams, in world units.</param>
    static Material Create(float sway, float roots = 0, float gleam = 0)
    {
        var material = new Material(Shader.Model) { Name = "Foliage" };
        material.Values.Set("_Sway", new Vector4(sway, roots, 0, 0));
        if (gleam > 0)
            material.Values.Set("_Gleam", new Vector4(gleam * GleamColor, roots));
        return material;
    }
}
