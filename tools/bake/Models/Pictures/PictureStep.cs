/*
 * Renders a 512-pixel face for each portrait model and a 256-pixel picture for each whole one, and
 * packs them into one atlas. Faces are baked here from the figure's name, while the others are
 * read from finished model files. Two parallel loops fill one shared bag, and each blocks until
 * its pictures are done, so the atlas is written from a complete bag.
 */
using System.Collections.Concurrent;
using System.Security.Cryptography;
using Corvane.Bake.Icons;
using Engine.Formats;
using SkiaSharp;

namespace Corvane.Bake.Models;

/// <summary>Renders the pictures of models that shops and lists show.</summary>
sealed class PictureStep : IBakeStep
{
    const int Side = 256, FaceSide = 512;

    /// <summary>How many pictures a face counts as in the progress display, because it takes much longer to render.</summary>
    const int FaceItems = 10;

    public string Name => "pictures";
    public IReadOnlyList<string> Code =>
        ["tools/bake/Models/Pictures", "tools/bake/Models/Baking/RayTree.cs", "tools/bake/Icons/Painter.cs", "engine/Assets/Formats"];
    public IReadOnlyList<string> Inputs => ["tools/bake/Models"];
    public int Effort => 143;

    public void Run(StepOutput output)
    {
        var pictures = new ConcurrentBag<(string, int, byte[])>();
        var faces = ModelCatalog.All.Where(source => source.Picture == PictureKind.Portrait).ToList();
        var others = ModelCatalog.All.Where(source => source.Picture == PictureKind.Whole).ToList();
        // With 3 faces and 20 others, this is 3 * 10 + 20 = 50. The faces pass the same FaceItems
        // to Cached, and both must agree for the progress to fit the total.
        output.Items = faces.Count * FaceItems + others.Count;
        Parallel.ForEach(faces, source => pictures.Add((source.Name, FaceSide, output.Cached($"face {FigureBaker.Shape(source.Name, isPortrait: true)}",
            () => Encode(ModelPicture.TakeFace(FigureBaker.Bake(source.Name, isPortrait: true), FaceSide), FaceSide), FaceItems))));
        Parallel.ForEach(others, source =>
        {
            byte[] model = output.ReadArt(source.Name + ModelFile.Ending);
            // The key contains a hash of the model's bytes, so a changed model gets a new key.
            pictures.Add((source.Name, Side, output.Cached($"{source.Picture} {Convert.ToHexString(SHA256.HashData(model))}",
                () => Encode(ModelPicture.TakeWhole(ModelFile.Read(new MemoryStream(model)), Side), Side))));
        });
        output.Write("pictures" + AtlasFile.Ending, stream => AtlasFile.Write(stream, WithPlainNames(AtlasMaker.Make(output, pictures))));
    }

    /// <summary>
    /// Takes ownership of the picture and disposes it, so callers must not use it afterwards.
    /// </summary>
    static byte[] Encode(SKImage picture, int side)
    {
        using (picture)
        using (var sticker = Painter.Sticker(picture, side))
        using (var png = sticker.Encode(SKEncodedImageFormat.Png, 100))
            return png.ToArray();
    }

    /// <summary>Adds a name without the number for the first of several pictures: <c>lilyHouse</c> for <c>lilyHouse1</c>.</summary>
    static AtlasData WithPlainNames(AtlasData atlas) => atlas with
    {
        Sprites = [.. atlas.Sprites, .. atlas.Sprites.Where(sprite => sprite.Name.EndsWith('1')).Select(sprite => sprite with { Name = sprite.Name[..^1] })]
    };
}
