using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A buffer on the GPU that gets new content for every view. Items are collected in an array and uploaded together.</summary>
sealed unsafe class StreamBuffer<T> : IDisposable where T : unmanaged
{
    readonly GL _gl;
    readonly BufferTargetARB _target;
    T[] _items = new T[256];

    public StreamBuffer(GpuDevice device, BufferTargetARB target)
    {
        (_gl, _target) = (device.Gl, target);
        Buffer = new(device, GpuKind.Buffer);
        // OpenGL creates the buffer only when it is first bound. Textures and vertex arrays can't use it before.
        _gl.BindBuffer(target, Buffer.Id);
    }

    public GpuObject Buffer { get; }
    public int Count { get; private set; }

    public void Clear() => Count = 0;

    public void Add(in T item)
    {
        if (Count == _items.Length)
            Grow(Count + 1);
        _items[Count++] = item;
    }

    public void Add(ReadOnlySpan<T> items)
    {
        if (Count + items.Length > _items.Length)
            Grow(Count + items.Length);
        items.CopyTo(_items.AsSpan(Count));
        Count += items.Length;
    }

    /// <summary>Uploads the collected items. The buffer stays bound.</summary>
    public void Upload()
    {
        _gl.BindBuffer(_target, Buffer.Id);
        // Requests new memory each time. Otherwise the driver would wait until earlier draws have read the old content.
        _gl.BufferData(_target, (nuint)(Count * Unsafe.SizeOf<T>()), null, BufferUsageARB.StreamDraw);
        _gl.BufferSubData(_target, 0, new ReadOnlySpan<T>(_items, 0, Count));
    }

    public void Dispose() => Buffer.Dispose();

    void Grow(int needed) => Array.Resize(ref _items, Math.Max(needed, _items.Length * 2));
}
