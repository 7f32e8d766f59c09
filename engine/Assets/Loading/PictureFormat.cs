using SkiaSharp;

namespace Engine;

/// <summary>A picture file gives a texture and, of the same name, a sprite that shows all of it.</summary>
sealed class PictureFormat(string ending) : AssetFormat(ending, typeof(Bitmap), typeof(Sprite))
{
    protected override IReadOnlyList<Asset> Read(AssetFile file, Stream stream)
    {
        using var data = NativeFile.Read(stream);
        using var picture = PictureDecoder.Decode(data, SKAlphaType.Unpremul);
        var bitmap = new Bitmap(picture.Width, picture.Height, picture.GetPixelSpan()) { Name = file.Name };
        return [bitmap, new Sprite(bitmap) { Name = file.Name }];
    }
}
