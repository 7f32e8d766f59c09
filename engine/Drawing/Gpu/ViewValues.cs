using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Values of the current view for all shaders, in the layout of the block <c>View</c> in <c>Common.glsl</c>.</summary>
[StructLayout(LayoutKind.Sequential)]
struct ViewValues
{
    public Matrix4x4 ViewProjection;
    public Matrix4x4 ToShadowMap;
    public Vector4 CameraPosition;
    public Vector4 CameraForward;
    public Vector4 ToSun;
    public Vector4 SunColor;
    public Vector4 SkyColor;
    public Vector4 GroundColor;
    public Vector4 ViewSize;
    public Vector4 Time;
}
