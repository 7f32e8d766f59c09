using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A corner of a flat triangle, in the format that the GPU reads. Used for the UI, sprites, lines and particles.</summary>
/// <param name="Position">The position: first relative to the <see cref="Graphic"/>, later to its canvas. For a <see cref="Renderer"/>, in world space.</param>
/// <param name="UV">The texture coordinates. (0, 0) is the bottom left corner of the texture.</param>
/// <param name="Color">The colour as returned by <see cref="Pack"/>: red, green, blue and alpha, one byte each.</param>
[StructLayout(LayoutKind.Sequential)]
internal readonly record struct CanvasVertex(Vector3 Position, Vector2 UV, uint Color)
{
    public static uint Pack(Color color) =>
        Channel(color.R) | Channel(color.G) << 8 | Channel(color.B) << 16 | Channel(color.A) << 24;

    static uint Channel(float value) => (uint)(Math.Clamp(value, 0, 1) * 255 + .5f);
}
