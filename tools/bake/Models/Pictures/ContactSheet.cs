using SkiaSharp;

namespace Corvane.Bake.Models;

/// <summary>Saves pictures of many models on one page, for developers who are working on them.</summary>
static class ContactSheet
{
    const int Cell = 360;

    /// <summary>Saves the large pictures of people, with a separate picture of each face.</summary>
    /// <param name="path">The path of the new PNG file.</param>
    /// <param name="names">The names of the people. If empty, all of <see cref="Cast.Figures"/> are shown.</param>
    /// <param name="side">The height of a picture, in pixels.</param>
    public static void SaveFigures(string path, string[] names, int side)
    {
        if (names.Length == 0)
            names = [.. Cast.Figures];
        int columns = Math.Min(names.Length, 5);
        var pictures = new (SKImage Whole, SKImage Face)[names.Length];
        Parallel.For(0, names.Length, i =>
        {
            var figure = FigureBaker.Bake(names[i]);
            pictures[i] = (ModelPicture.TakeFigure(figure, side), ModelPicture.TakeFace(figure, side / 2));
        });
        using var surface = SKSurface.Create(new SKImageInfo(columns * side * 3 / 2, (names.Length + columns - 1) / columns * side));
        surface.Canvas.Clear(new SKColor(0xFF9CC46A));
        for (int i = 0; i < names.Length; i++)
        {
            surface.Canvas.DrawImage(pictures[i].Whole, i % columns * side * 3 / 2, i / columns * side, SKSamplingOptions.Default);
            surface.Canvas.DrawImage(pictures[i].Face, i % columns * side * 3 / 2 + side, i / columns * side, SKSamplingOptions.Default);
        }
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 90);
        File.WriteAllBytes(path, data.ToArray());
    }

    /// <summary>Saves pictures of models, with the number of triangles of each.</summary>
    /// <param name="path">The path of the new PNG file.</param>
    /// <param name="names">The names of the models. <c>house*</c> selects all whose names begin with "house".</param>
    /// <param name="isFar">Whether to show the simplified shapes that distant models have.</param>
    public static void Save(string path, string[] names, bool isFar)
    {
        var sources = names
            .SelectMany(name => ModelCatalog.All.Where(source => name.EndsWith('*') ? source.Name.StartsWith(name[..^1]) : source.Name == name))
            .Distinct()
            .ToArray();
        int columns = Math.Min(sources.Length, 5);
        var pictures = new (SKImage Image, int Triangles)[sources.Length];
        Parallel.For(0, sources.Length, i =>
        {
            var model = ModelBaker.Bake(sources[i]);
            if (isFar)
                model = model with { Parts = [.. model.Parts.Select(part => part with { Mesh = part.FarMesh })] };
            pictures[i] = (ModelPicture.TakeWhole(model, Cell), model.Parts.Sum(part => (part.Mesh?.Triangles.Length ?? 0) / 3));
        });
        using var surface = SKSurface.Create(new SKImageInfo(columns * Cell, (sources.Length + columns - 1) / columns * (Cell + 20)));
        surface.Canvas.Clear(new SKColor(0xFF9CC46A));
        using var font = new SKFont(SKTypeface.Default, 14);
        using var ink = new SKPaint { Color = SKColors.Black, IsAntialias = true };
        for (int i = 0; i < sources.Length; i++)
        {
            int x = i % columns * Cell, y = i / columns * (Cell + 20);
            surface.Canvas.DrawImage(pictures[i].Image, x, y, SKSamplingOptions.Default);
            surface.Canvas.DrawText($"{sources[i].Name}  {pictures[i].Triangles}", x + 8, y + Cell + 12, SKTextAlign.Left, font, ink);
        }
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 90);
        File.WriteAllBytes(path, data.ToArray());
    }
}
