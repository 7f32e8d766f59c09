using SkiaSharp;

namespace Engine;

/// <summary>Loads a picture file as a bitmap, and as a sprite of the same name that shows the whole picture.</summary>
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
