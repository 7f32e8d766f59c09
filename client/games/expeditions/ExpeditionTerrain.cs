using Corvane.Farm;
using Corvane.World;

namespace Corvane.Games;

/// <summary>The ground of an expedition, with its water and all that grows wild. The content build makes it out of the letters of its map.</summary>
/// <remarks>A square of the map is a unit, and its first one begins at the origin; <see cref="FieldSpace"/> tells where the others are.</remarks>
public sealed class ExpeditionTerrain : Component
{
    /// <summary>Side of the pieces in which plants are drawn, in squares. Few grow here, so that they can be large.</summary>
    const int Block = 32;

    /// <summary>Of cliffs and trees, by their squares.</summary>
    readonly Dictionary<Vector2Int, float> _heights = [];

    ExpeditionTerrain(SceneObject land, Landscape landscape)
    {
        var area = landscape.water.area;
        Reach = new(area.x, -area.yMax, area.width, area.height);
        Foliage.DressWild(land);
        var water = Object.AddChild(new SplatManager { size = new(area.width, area.height) });
        foreach (var renderer in land.AllBelow<MeshRenderer>().ToArray())
            switch (renderer.Object.Name)
            {
                case "water":
                    renderer.CastsShadow = false;
                    water.Object.AddChild(renderer.Object);
                    break;
                case "ground":
                    renderer.CastsShadow = false;
                    break;
                case "cliffs" or "woods" or "tree":
                    Measure(renderer);
                    break;
            }
        water.ChangeMaterial(Own(new Material(WaterShaders.River) { Name = "Expedition" }), Own(landscape.water.CreateMap(landscape.water.full, [])));
        TerrainSprites[] plants =
        [
            landscape.grass.Grow("grass", block: Block),
            landscape.flowers.Grow("flowers", block: Block),
            landscape.trees.Grow("undergrowth", VegetationShaders.ShadowMaterial, block: Block),
            new TerrainPointVegetation { sprites = landscape.pointTypes, DataAsset = landscape.points, meshBlockSize = Block },
        ];
        Object.AddChild(land);
        foreach (var kind in plants)
        {
            Object.AddChild(kind);
            kind.Refresh();
        }
    }

    /// <summary>The land that can be seen, in squares: it goes on beyond the map.</summary>
    public RectF Reach { get; }

    /// <summary>Of the highest cliff or tree that stands there.</summary>
    /// <param name="squares">Of the map.</param>
    public float GetHeight(RectF squares)
    {
        float height = 0;
        for (int x = (int)MathF.Floor(squares.X); x < squares.Right; x++)
            for (int y = (int)MathF.Floor(squares.Y); y < squares.Top; y++)
                height = MathF.Max(height, _heights.GetValueOrDefault(new(x, y)));
        return height;
    }

    void Measure(MeshRenderer part)
    {
        foreach (var point in part.Mesh!.Positions)
        {
            var at = FieldSpace.FromWorld(part.Object.WorldPosition + point);
            var square = new Vector2Int((int)MathF.Floor(at.X), (int)MathF.Floor(at.Y));
            _heights[square] = MathF.Max(_heights.GetValueOrDefault(square), part.Object.WorldPosition.Y + point.Y);
        }
    }

    /// <param name="name">Of the land's record.</param>
    public static async Task<ExpeditionTerrain> Create(string name)
    {
        var landscape = await App.Assets.LoadAsync<Landscape>(name + "scape");
        await Task.WhenAll(landscape.Looks.Select(look => look.Load()));
        return new(await App.Assets.BuildAsync(name), landscape);
    }
}
