using System.Buffers.Binary;
using SkiaSharp;

namespace Corvane.Bake.Screens;

/// <summary>Converts a picture to a Windows icon file, which contains it in all sizes that the system needs.</summary>
static class ProgramIcon
{
    const int HeaderLength = 6, EntryLength = 16;

    static readonly int[] Sides = [256, 64, 48, 32, 24, 16];

    public static byte[] Make(byte[] picture)
    {
        using var image = SKImage.FromEncodedData(picture);
        var sizes = Sides.Select(side => Scale(image, side)).ToList();
        byte[] header = new byte[HeaderLength + EntryLength * Sides.Length];
        header[2] = 1;
        header[4] = (byte)Sides.Length;
        int start = header.Length;
        for (int i = 0; i < Sides.Length; i++)
        {
            var entry = header.AsSpan(HeaderLength + EntryLength * i);
            // The value 256 doesn't fit into a byte. The file format represents it as 0.
            entry[0] = entry[1] = (byte)Sides[i];
            entry[4] = 1;
            entry[6] = 32;
            BinaryPrimitives.WriteInt32LittleEndian(entry[8..], sizes[i].Length);
            BinaryPrimitives.WriteInt32LittleEndian(entry[12..], start);
            start += sizes[i].Length;
        }
        return [.. header, .. sizes.SelectMany(size => size)];
    }

    static byte[] Scale(SKImage image, int side)
    {
        using var surface = SKSurface.Create(new SKImageInfo(side, side));
        surface.Canvas.DrawImage(image, new SKRect(0, 0, side, side), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        using var scaled = surface.Snapshot();
        using var png = scaled.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }
}
