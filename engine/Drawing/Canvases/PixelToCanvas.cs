using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Finds the point of a canvas that a pixel of the view shows: a matrix of three columns for (x, y, 1), whose result is still to be divided by its z.</summary>
[StructLayout(LayoutKind.Sequential)]
readonly record struct PixelToCanvas(Vector3 X, Vector3 Y, Vector3 One)
{
    /// <param name="toClip">From the canvas to OpenGL's cube.</param>
    /// <param name="size">Of the view.</param>
    public static PixelToCanvas From(in Matrix4x4 toClip, (int Width, int Height) size)
    {
        Vector3 x = Pixel(toClip.M11, toClip.M12, toClip.M14), y = Pixel(toClip.M21, toClip.M22, toClip.M24), middle = Pixel(toClip.M41, toClip.M42, toClip.M44);
        // The inverse of the matrix with these columns; its scale doesn't matter, as the result is divided.
        Vector3 first = Vector3.Cross(y, middle), second = Vector3.Cross(middle, x), third = Vector3.Cross(x, y);
        return new(new(first.X, second.X, third.X), new(first.Y, second.Y, third.Y), new(first.Z, second.Z, third.Z));

        Vector3 Pixel(float x, float y, float w) => new((x + w) / 2 * size.Width, (y + w) / 2 * size.Height, w);
    }
}
