using SkiaSharp;

namespace Corvane.Bake.Models;

/// <summary>Saves pictures of many models on one page, for developers who are working on them.</summary>
/// <remarks>The caller must check the names with <see cref="NameCheck"/> first, because a page without pictures can't be saved.</remarks>
static class ContactSheet
{
    /// <summary>The width and height of a model's picture, in pixels.</summary>
    const int Cell = 360;

    /// <summary>Saves the large pictures of people, with a separate picture of each face.</summary>
    /// <param name="path">The path of the new PNG file.</param>
    /// <param name="names">The names of the people. If empty, all of <see cref="Cast.Figures"/> are shown.</param>
    /// <param name="side">The height of a picture, in pixels.</param>
    public static void SaveFigures(string path, string[] names, int side)
    {
        if (names.Length == 0)
            names = [.. Cast.Figures];
        var pictures = new (SKImage Whole, SKImage Face)[names.Length];
        Parallel.For(0, names.Length, i =>
        {
            var figure = FigureBaker.Bake(names[i]);
            pictures[i] = (ModelPicture.TakeFigure(figure, side), ModelPicture.TakeFace(figure, side / 2));
        });
        // The face is to the right of the person.
        SavePage(path, names.Length, cellWidth: side * 1.5f, cellHeight: side, (canvas, i, x, y) =>
        {
            using var whole = pictures[i].Whole;
            using var face = pictures[i].Face;
            canvas.DrawImage(whole, x, y, SKSamplingOptions.Default);
            canvas.DrawImage(face, x + side, y, SKSamplingOptions.Default);
        });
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
        var pictures = new (SKImage Image, int Triangles)[sources.Length];
        Parallel.For(0, sources.Length, i =>
        {
            var model = ModelBaker.Bake(sources[i]);
            if (isFar)
                model = model with { Parts = [.. model.Parts.Select(part => part with { Mesh = part.FarMesh })] };
            pictures[i] = (ModelPicture.TakeWhole(model, Cell), model.Parts.Sum(part => (part.Mesh?.Triangles.Length ?? 0) / 3));
        });
        const int labelHeight = 20;
        using var font = new SKFont(SKTypeface.Default, 14);
        using var ink = new SKPaint { Color = SKColors.Black, IsAntialias = true };
        SavePage(path, sources.Length, cellWidth: Cell, cellHeight: Cell + labelHeight, (canvas, i, x, y) =>
        {
            using var image = pictures[i].Image;
            canvas.DrawImage(image, x, y, SKSamplingOptions.Default);
            canvas.DrawText($"{sources[i].Name}  {pictures[i].Triangles}", x + 8, y + Cell + 12, SKTextAlign.Left, font, ink);
        });
    }

    /// <summary>Saves a page with rows of up to five cells.</summary>
    /// <param name="count">The number of cells.</param>
    /// <param name="draw">Draws the contents of a cell. Its arguments are the canvas, the index of the cell, and the position of its top left corner.</param>
    static void SavePage(string path, int count, float cellWidth, int cellHeight, Action<SKCanvas, int, int, int> draw)
    {
        int columns = Math.Min(count, 5), rows = (count + columns - 1) / columns;
        using var surface = SKSurface.Create(new SKImageInfo((int)(columns * cellWidth), rows * cellHeight));
        surface.Canvas.Clear(new SKColor(0xFF9CC46A));
        for (int i = 0; i < count; i++)
        {
            int column = i % columns, row = i / columns;
            draw(surface.Canvas, i, (int)(column * cellWidth), row * cellHeight);
        }
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 90);
        File.WriteAllBytes(path, data.ToArray());
    }
}
