using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The transformation and the colours of one object. Objects that differ only in these values can share a draw call.</summary>
/// <remarks>The vertex shader reads an instance as four texels.</remarks>
[StructLayout(LayoutKind.Sequential)]
readonly struct Instance
{
    readonly Vector4 _x, _y, _z;
    readonly uint _tint, _blink;
    readonly ulong _unused;

    public Instance(in Matrix4x4 transform, uint tint = uint.MaxValue, uint blink = 0)
    {
        _x = new(transform.M11, transform.M21, transform.M31, transform.M41);
        _y = new(transform.M12, transform.M22, transform.M32, transform.M42);
        _z = new(transform.M13, transform.M23, transform.M33, transform.M43);
        _tint = tint;
        _blink = blink;
        _unused = 0;
    }

    Instance(in Instance other, uint blink)
    {
        this = other;
        _blink = blink;
    }

    public Instance WithBlink(uint blink) => new(this, blink);

    public bool HasSameColors(in Instance other) => _tint == other._tint && _blink == other._blink;
}
