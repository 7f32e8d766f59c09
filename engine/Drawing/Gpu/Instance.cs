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

    public Instance(in Matrix4x4 place, uint tint = uint.MaxValue, uint blink = 0)
    {
        _x = new(place.M11, place.M21, place.M31, place.M41);
        _y = new(place.M12, place.M22, place.M32, place.M42);
        _z = new(place.M13, place.M23, place.M33, place.M43);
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
