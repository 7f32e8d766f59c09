using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The canvases that are drawn on their own: outer ones and those with an order of their own.</summary>
internal sealed class CanvasList
{
    readonly List<CanvasContent> _contents = [];

    // A span: looping over an interface would allocate in every frame.
    public ReadOnlySpan<CanvasContent> Contents => CollectionsMarshal.AsSpan(_contents);

    /// <summary>Of canvases with equal orders, the one added last is on top.</summary>
    public void Add(CanvasContent content) => _contents.Add(content);

    public void Remove(CanvasContent content) => _contents.Remove(content);
}
