/*
 * Keeps one uniform buffer bound to slot 0 and overwrites it for each view. The shadow map, the
 * picture copies and the views share it, so a painter must call Set before its draws, or they use
 * the values of the previous one.
 */
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Gives the <see cref="ViewValues"/> to all shaders, in a buffer on the GPU.</summary>
sealed unsafe class ViewBuffer : IDisposable
{
    readonly GpuDevice _device;
    readonly GpuObject _buffer;

    public ViewBuffer(GpuDevice device)
    {
        _device = device;
        _buffer = new(device, GpuKind.Buffer);
        // Some drivers refuse to bind a buffer to a slot before it has memory.
        device.Gl.BindBuffer(BufferTargetARB.UniformBuffer, _buffer.Id);
        device.Gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)sizeof(ViewValues), null, BufferUsageARB.StreamDraw);
        device.Gl.BindBufferBase(BufferTargetARB.UniformBuffer, 0, _buffer.Id);
    }

    public void Set(in View view, Sun sun, in Matrix4x4 toShadowMap, double seconds)
    {
        // The time restarts every hour, because a float loses precision as it grows: 3661.5
        // seconds become 61.5. The sun's direction must not be zero, because normalizing it would
        // give NaN.
        var values = new ViewValues
        {
            ViewProjection = view.ViewProjection,
            ToShadowMap = toShadowMap,
            CameraPosition = new(view.Position, 1),
            CameraForward = new(view.Forward, view.IsOrthographic ? 1 : 0),
            ToSun = new(-Vector3.Normalize(sun.Direction), 0),
            SunColor = Light(sun.Color),
            SkyColor = Light(sun.Sky),
            GroundColor = Light(sun.Ground),
            ViewSize = new(view.Size.Width, view.Size.Height, 1f / view.Size.Width, 1f / view.Size.Height),
            Time = new((float)(seconds % 3600), 0, 0, 0),
        };
        _device.Gl.BindBuffer(BufferTargetARB.UniformBuffer, _buffer.Id);
        // Allocates new storage under the same id, so earlier draws keep their values and the
        // binding to slot 0 stays valid.
        _device.Gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)sizeof(ViewValues), &values, BufferUsageARB.StreamDraw);
    }

    public void Dispose() => _buffer.Dispose();

    static Vector4 Light(Color color) => new(color.R, color.G, color.B, color.A);
}
