using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A corner of a triangle on a canvas, as the GPU reads it.</summary>
/// <param name="Position">In the space of the canvas's object, y up.</param>
/// <param name="UV">(0, 0) is the bottom left of the texture.</param>
/// <param name="Color">Four bytes, red first, straight alpha; see <see cref="Pack"/>.</param>
[StructLayout(LayoutKind.Sequential)]
internal readonly record struct CanvasVertex(Vector3 Position, Vector2 UV, uint Color)
{
    public static uint Pack(Color color) =>
        Channel(color.R) | Channel(color.G) << 8 | Channel(color.B) << 16 | Channel(color.A) << 24;

    static uint Channel(float value) => (uint)(Math.Clamp(value, 0, 1) * 255 + .5f);
}
