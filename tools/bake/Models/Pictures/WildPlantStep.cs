using Engine.Formats;
using SkiaSharp;

namespace Corvane.Bake.Models;

/// <summary>Creates the texture atlas with the pictures of all wild plants, which the game shows on the land.</summary>
sealed class WildPlantStep : IBakeStep
{
    /// <summary>The width and the height of each picture, in pixels.</summary>
    public const int Side = 256;

    const int Columns = 4;

    /// <summary>The width of each picture's empty edge, in pixels. Without it, parts of neighbouring pictures would be visible from a distance.</summary>
    const int Edge = 10;

    public string Name => "wild plants";
    public IReadOnlyList<string> Code =>
    [
        "tools/bake/Models/Pictures", "tools/bake/Models/Baking", "tools/bake/Models/Families/WildPlants.cs", "tools/bake/Models/Kit",
        "engine/Assets/Formats"
    ];
    public IReadOnlyList<string> Inputs => ["tools/bake/Models/Families/Plants.cs"];

    public void Run(StepOutput output)
    {
        int rows = (WildPlants.All.Count + Columns - 1) / Columns, height = rows * Side;
        using var surface = SKSurface.Create(new SKImageInfo(Columns * Side, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        var sprites = new List<AtlasSprite>();
        foreach (var (plant, i) in WildPlants.All.Select((plant, i) => (plant, i)))
        {
            var source = new ModelSource(plant.Name, plant.Build) { ShadeDetail = 0 };
            using var picture = ModelPicture.TakePlant(ModelBaker.Bake(source), Side, plant.Cells);
            int x = i % Columns * Side, y = i / Columns * Side;
            surface.Canvas.Save();
            surface.Canvas.ClipRect(SKRect.Create(x + Edge, y + Edge, Side - 2 * Edge, Side - 2 * Edge));
            surface.Canvas.DrawImage(picture, x, y, SKSamplingOptions.Default);
            surface.Canvas.Restore();
            sprites.Add(new(plant.Name, 0, new(x, height - y - Side, Side, Side), new(.5f, 0), default, Side / plant.Cells));
        }
        using var pixels = surface.PeekPixels();
        using var page = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 5))!;
        output.Write("wild" + AtlasFile.Ending, stream => AtlasFile.Write(stream, new([page.ToArray()], sprites)));
    }
}
