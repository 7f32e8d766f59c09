using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using Corvane.Bake.Icons;
using Engine.Formats;
using SkiaSharp;

namespace Corvane.Bake.Models;

/// <summary>Builds every model, bakes its shade, and takes the pictures that shops and lists show.</summary>
sealed class ModelStep : IBakeStep
{
    const int PictureSide = 256;

    public string Name => "models";
    public IReadOnlyList<string> Code => ["tools/bake/Models/Baking", "tools/bake/Models/Pictures", "tools/bake/Icons/Painter.cs", "engine/Assets/Formats"];
    public IReadOnlyList<string> Inputs => ["tools/bake/Models"];

    public void Run(StepOutput output)
    {
        var pictures = new ConcurrentBag<(string, int, byte[])>();
        Parallel.ForEach(ModelCatalog.All, source =>
        {
            // Building is quick and baking isn't. So the built shape is what decides whether a model must be baked again.
            var (near, far) = source.BuildBoth();
            string movements = string.Join(' ', source.Movements.Select(movement => Hash(movement.Bake(near.Parts))));
            string shape = $"{source.Shade} {source.ShadeDetail} {Hash(near)} {Hash(far)} {movements}";
            byte[] model = output.Cached(shape, () =>
            {
                var stream = new MemoryStream();
                ModelFile.Write(stream, ModelBaker.Bake(source, near, far));
                return stream.ToArray();
            });
            output.Write(source.Name + ModelFile.Ending, model);
            if (source.Picture != PictureKind.None)
                pictures.Add((source.Name, PictureSide, output.Cached($"{source.Picture} {shape}", () => Take(source.Picture, model))));
        });
        output.Write("pictures" + AtlasFile.Ending, stream => AtlasFile.Write(stream, WithPlainNames(AtlasMaker.Make(output, pictures))));
    }

    static byte[] Take(PictureKind kind, byte[] file)
    {
        var model = ModelFile.Read(new MemoryStream(file));
        using var picture = kind == PictureKind.Portrait ? ModelPicture.TakePortrait(model, PictureSide) : ModelPicture.TakeWhole(model, PictureSide);
        using var sticker = Painter.Sticker(picture, PictureSide);
        using var png = sticker.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    /// <summary>The first of several, such as <c>lilyHouse1</c>, also stands for all of them: <c>lilyHouse</c>.</summary>
    static AtlasData WithPlainNames(AtlasData atlas) =>
        atlas with { Sprites = [.. atlas.Sprites, .. atlas.Sprites.Where(sprite => sprite.Name.EndsWith('1')).Select(sprite => sprite with { Name = sprite.Name[..^1] })] };

    static string Hash(Kit kit) => string.Join(' ',
        Hash(kit.Soup.Positions), Hash(kit.Soup.Normals), Hash(kit.Soup.Paints), Hash(kit.Soup.Parts), string.Join(' ', kit.Parts));

    static string Hash(ModelMovement movement) => string.Join(' ', [
        movement.Name, movement.Seconds, movement.Loops, .. movement.Events,
        .. movement.Tracks.Select(track => track.Part + Hash([.. track.Poses]))]);

    static string Hash<T>(List<T> values) where T : struct =>
        Convert.ToHexString(System.Security.Cryptography.SHA256.HashData(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(values))));
}
