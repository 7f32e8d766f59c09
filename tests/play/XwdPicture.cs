using System.Buffers.Binary;

namespace Corvane.Play;

/// <summary>Saves pictures of a virtual display, which stores its pixels in a file.</summary>
static class XwdPicture
{
    // The indices of 32-bit numbers in the header of the file.
    const int HeadSize = 0, Width = 4, Height = 5, BytesPerLine = 12, ColorCount = 19;

    /// <returns>The path of the PNG.</returns>
    public static string Save(string file, string name)
    {
        byte[] data = File.ReadAllBytes(file);
        int Number(int index) => BinaryPrimitives.ReadInt32BigEndian(data.AsSpan(index * 4));
        int width = Number(Width), height = Number(Height), line = Number(BytesPerLine), first = Number(HeadSize) + Number(ColorCount) * 12;
        byte[] pixels = new byte[width * height * 4];
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++)
            {
                // The file contains the top row first, the bitmap the bottom row. The bytes of a pixel begin with blue in the file, with red in the bitmap.
                var from = data.AsSpan(first + y * line + x * 4, 3);
                int to = ((height - 1 - y) * width + x) * 4;
                (pixels[to], pixels[to + 1], pixels[to + 2], pixels[to + 3]) = (from[2], from[1], from[0], 255);
            }
        string folder = Directory.CreateDirectory(Path.Combine(AppContext.BaseDirectory, "pictures")).FullName;
        string path = Path.Combine(folder, name + ".png");
        File.WriteAllBytes(path, new Engine.Bitmap(width, height, pixels).EncodePng());
        return path;
    }
}
