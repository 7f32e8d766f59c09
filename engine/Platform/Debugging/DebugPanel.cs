namespace Engine;

sealed class DebugPanel(string title, Action<DebugGui> draw, Func<Vector2, DebugPlace?>? place, List<DebugPanel> panels) : IDisposable
{
    public string Title => title;
    public Action<DebugGui> Draw => draw;

    /// <summary>Null for a window that the developer moves.</summary>
    public Func<Vector2, DebugPlace?>? Place => place;

    public void Dispose() => panels.Remove(this);
}
