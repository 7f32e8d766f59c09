using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A matrix that converts the position of a pixel in the view to the point of a canvas that the pixel shows.</summary>
/// <remarks>Multiply the matrix by (x, y, 1), where x and y are the pixel's position. Then divide the result by its z.</remarks>
[StructLayout(LayoutKind.Sequential)]
readonly record struct PixelToCanvas(Vector3 X, Vector3 Y, Vector3 One)
{
    /// <summary>Computes the matrix for a canvas in a view.</summary>
    /// <param name="toClip">The transformation from the canvas to clip space.</param>
    /// <param name="size">The size of the view in pixels.</param>
    public static PixelToCanvas From(in Matrix4x4 toClip, (int Width, int Height) size)
    {
        Vector3 x = Pixel(toClip.M11, toClip.M12, toClip.M14),
            y = Pixel(toClip.M21, toClip.M22, toClip.M24),
            middle = Pixel(toClip.M41, toClip.M42, toClip.M44);
        // Inverts the matrix with the columns x, y and middle. The result is scaled by some factor, which doesn't matter, since points are divided by their z.
        Vector3 first = Vector3.Cross(y, middle), second = Vector3.Cross(middle, x), third = Vector3.Cross(x, y);
        return new(new(first.X, second.X, third.X), new(first.Y, second.Y, third.Y), new(first.Z, second.Z, third.Z));

        Vector3 Pixel(float x, float y, float w) => new((x + w) / 2 * size.Width, (y + w) / 2 * size.Height, w);
    }
}
