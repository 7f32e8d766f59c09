using Engine.Formats;
using SkiaSharp;

namespace Corvane.Bake.Models;

/// <summary>Renders the large pictures of people, such as <c>tedFigure</c>. Each has its own atlas, because only one or two are visible at a time.</summary>
sealed class FigureStep : IBakeStep
{
    const int Side = 1024;

    public string Name => "figures";
    public IReadOnlyList<string> Code => ["tools/bake/Models/Pictures", "tools/bake/Models/Baking", "engine/Assets/Formats"];
    public IReadOnlyList<string> Inputs => ["tools/bake/Models"];
    public int Effort => 119;

    public void Run(StepOutput output)
    {
        output.Items = Cast.Figures.Count;
        Parallel.ForEach(Cast.Figures, name =>
        {
            byte[] png = output.Cached($"whole {FigureBaker.Shape(name)}", () => Encode(ModelPicture.TakeFigure(FigureBaker.Bake(name), Side)));
            AtlasSprite sprite = new(name + "Figure", 0, new(0, 0, Side, Side), new(.5f, 0), default);
            output.Write($"figure-{name}{AtlasFile.Ending}", stream => AtlasFile.Write(stream, new([png], [sprite])));
        });
    }

    static byte[] Encode(SKImage picture)
    {
        using (picture)
        using (var png = picture.Encode(SKEncodedImageFormat.Png, 100))
            return png.ToArray();
    }
}
