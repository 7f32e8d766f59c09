namespace Engine;

/// <summary>The canvases that are drawn on their own: outer ones and those with an order of their own.</summary>
internal sealed class CanvasList
{
    readonly List<CanvasContent> _contents = [];

    public IReadOnlyList<CanvasContent> Contents => _contents;

    /// <summary>Of canvases with equal orders, the one added last is on top.</summary>
    public void Add(CanvasContent content) => _contents.Add(content);

    public void Remove(CanvasContent content) => _contents.Remove(content);
}
