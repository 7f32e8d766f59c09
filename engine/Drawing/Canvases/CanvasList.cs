using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The canvases that are drawn separately: all outermost ones, and nested ones with their own sorting order or sorting layer.</summary>
internal sealed class CanvasList
{
    readonly List<CanvasContent> _contents = [];

    // This is a span because a loop over an interface would allocate memory in every frame.
    public ReadOnlySpan<CanvasContent> Contents => CollectionsMarshal.AsSpan(_contents);

    /// <summary>Adds a canvas. Among canvases with the same order and distance, the one that was added last is on top.</summary>
    public void Add(CanvasContent content) => _contents.Add(content);

    public void Remove(CanvasContent content) => _contents.Remove(content);
}
