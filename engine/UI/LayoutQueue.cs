namespace Engine;

/// <summary>The rectangles whose branch changed since the last frame. One pass before drawing empties the list.</summary>
internal sealed class LayoutQueue
{
    /// <summary>Lays out what changed, rebuilds changed graphics and fills their canvases.</summary>
    public void Run() { }
}
