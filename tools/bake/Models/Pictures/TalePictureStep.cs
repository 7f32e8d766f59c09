/*
 * Builds, bakes and draws every tale scene in parallel, and writes each as an atlas with a single
 * sprite that covers the whole picture. The scene's name becomes part of the output's name, so it
 * has to be unique. Scenes with lamps are darkened first, and then a glow is painted over each
 * lamp.
 */
using Engine.Formats;
using SkiaSharp;

namespace Corvane.Bake.Models;

/// <summary>Renders the pictures of the tales. Each has an atlas of its own, because only one is visible at a time.</summary>
sealed class TalePictureStep : IBakeStep
{
    public string Name => "tales";
    public IReadOnlyList<string> Code => ["tools/bake/Models/Pictures", "tools/bake/Models/Baking", "engine/Assets/Formats"];
    public IReadOnlyList<string> Inputs => ["tools/bake/Models"];
    public int Effort => 38;

    public void Run(StepOutput output) => Parallel.ForEach(TaleScenes.All, scene =>
    {
        var source = new ModelSource(scene.Name, scene.Build) { ShadeDetail = 0 };
        var (near, far) = source.BuildBoth();
        // The shape is built before the lookup because the key needs its hash. Baking and drawing
        // are left to the callback.
        byte[] picture = output.Cached(
            $"{scene.Size} {scene.Cells} {string.Join(' ', scene.Lamps)} {ModelStep.Hash(near)}",
            () => Take(scene, ModelBaker.Bake(source, near, far)));
        AtlasSprite sprite = new(scene.Name, 0, new(0, 0, scene.Size.Width, scene.Size.Height), new(.5f), default);
        output.Write($"tale-{scene.Name}{AtlasFile.Ending}", stream => AtlasFile.Write(stream, new([picture], [sprite])));
    });

    public static byte[] Take(TaleScenes.Scene scene) => Take(scene, ModelBaker.Bake(new ModelSource(scene.Name, scene.Build) { ShadeDetail = 0 }));

    static byte[] Take(TaleScenes.Scene scene, ModelData model)
    {
        var (width, height) = scene.Size;
        // The lamps come back as pixel positions in the order of scene.Lamps, which the loop below
        // relies on to find each reach.
        using var picture = ModelPicture.TakeLand(model, width, scene.Cells, [.. scene.Lamps.Select(lamp => ModelBaker.ToGame(lamp.At))], out var lamps);
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        // The land is drawn as a square as wide as the picture, so this cuts equal strips from top
        // and bottom: 200 pixels each for 1400 × 1000.
        surface.Canvas.Translate(0, (height - width) / 2);
        using var dusk = SKColorFilter.CreateColorMatrix([.66f, 0, 0, 0, -.02f, 0, .58f, .04f, 0, -.02f, .06f, .06f, .78f, 0, .03f, 0, 0, 0, 1, 0]);
        using var paint = new SKPaint { ColorFilter = lamps.Length > 0 ? dusk : null };
        surface.Canvas.DrawImage(picture, 0, 0, SKSamplingOptions.Default, paint);
        for (int i = 0; i < lamps.Length; i++)
        {
            // Dividing by the units per cell gives cells, and dividing by the scene's cells gives
            // a share of the picture's width.
            float reach = scene.Lamps[i].Reach / ModelBaker.UnitsPerCell / scene.Cells * width;
            var at = new SKPoint(lamps[i].X, lamps[i].Y);
            using var light = SKShader.CreateRadialGradient(at, reach,
                [new SKColor(0xF0FFE08A), new SKColor(0x90FFB347), new SKColor(0x38FF8F35), new SKColor(0x00FF8A2B)],
                [0, .16f, .5f, 1], SKShaderTileMode.Clamp);
            // Screen blending only brightens, and the glow isn't darkened because the dusk filter
            // applies to the land alone.
            using var glow = new SKPaint { Shader = light, BlendMode = SKBlendMode.Screen };
            surface.Canvas.DrawCircle(at, reach, glow);
        }
        using var image = surface.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }
}
