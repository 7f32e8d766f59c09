using System.Text.Json;
using Corvane.Bake.Models;
using Corvane.Bake.Records;
using Engine.Formats;

namespace Corvane.Bake.Land;

/// <summary>Creates the data for the game's class <c>Landscape</c>: where plants, pebbles, water and obstacles are on the land.</summary>
sealed class LandscapeStep : IBakeStep
{
    public static readonly JsonSerializerOptions Json = new() { IncludeFields = true };

    public string Name => "landscape";
    public IReadOnlyList<string> Code => ["tools/bake/Land", "tools/bake/Models/Families/WildPlants.cs"];
    public IReadOnlyList<string> Inputs => ["content/land.json", "content/farm.json", "content/city.json"];

    public void Run(StepOutput output)
    {
        // If the records have errors, RecordStep reports them.
        if (RecordFiles.TryRead(output) is not { } records)
            return;
        var land = records.Items.OfType<LandData>().Single();
        var farm = records.Items.OfType<HomeSceneData>().First();
        var obstacles = new ObstaclePainter(land, farm);
        var widths = land.lotWidths.ToDictionary(entry => entry.lot, entry => entry.width);
        var map = new LandMap(land, farm);
        var wild = new WildPainter(land, map, farm, [.. records.Items.OfType<CitySlotInstanceData>()
            .Select(lot => (new Vector2(lot.position.value.X, lot.position.value.Z), widths.GetValueOrDefault(lot.sceneId, 3)))]);
        var data = new
        {
            grass = Vegetation(wild.PaintGrass(), WildPainter.Grass),
            flowers = Vegetation(wild.PaintFlowers(), WildPainter.Flowers),
            trees = Vegetation(wild.PaintUndergrowth(), WildPainter.Undergrowth),
            points = wild.LayShores(),
            pointTypes = WildPainter.Shore.Select(kind => new { alias = kind.Alias, look = Look(kind.Look, kind.Size) }),
            water = new RiverPainter(land, map).ToData(),
            // The game needs these outlines counter-clockwise. Its z axis is opposite to the farm's y axis, so converting a clockwise outline reverses it.
            cliffs = land.cliffs.Select(cliff => new { cliff.height, outline = RiverPainter.Curved(Outline.Clockwise(cliff.outline)) }),
            obstacles = obstacles.Paint().ToData(),
            obstacleTypes = obstacles.Kinds.Select(kind => new
            {
                alias = kind,
                obstacles = ModelsOf(output, kind),
                sways = kind is not ("rock" or "log"),
                minSize = new { X = .9f, Y = .9f },
                maxSize = new { X = 1.1f, Y = 1.1f },
                count = ObstaclePainter.MaxPerCell,
            }),
        };
        output.Write("landscape.data.json", stream => JsonSerializer.Serialize(stream, new { @class = "Landscape", data }, Json));
    }

    public static object Vegetation(
        Painting painting, IReadOnlyList<(string Alias, string[] Looks, float Smallest, float Largest, int Count, bool Animated)> kinds) =>
        new
        {
            grid = painting.ToData(),
            sprites = kinds.Select(kind => new
            {
                alias = kind.Alias,
                spritesDesc = kind.Looks.Select(look => Look(look, 1)),
                rangeSize = new { X = kind.Smallest, Y = kind.Largest },
                count = kind.Count,
                animated = kind.Animated,
            }),
        };

    /// <summary>Describes a plant's sprite for the game. A size of 1 shows the plant as large as it was modelled.</summary>
    public static object Look(string name, float size) =>
        new { sprite = new { guid = name }, scale = size * 1000 * WildPlants.All.First(plant => plant.Name == name).Cells / WildPlantStep.Side };

    /// <summary>Returns the finished models with this name, with or without a number at its end, as in <c>rock2</c>.</summary>
    static object[] ModelsOf(StepOutput output, string kind) =>
    [.. Enumerable.Range(1, 9)
        .Select(number => $"{kind}{number}")
        .Prepend(kind)
        .Where(name => output.HasArt(name + ModelFile.Ending))
        .Select(name => new { guid = name })];
}
