namespace Engine;

sealed class DebugPanel(string title, Action<DebugGui> draw, List<DebugPanel> panels) : IDisposable
{
    public string Title => title;
    public Action<DebugGui> Draw => draw;

    public void Dispose() => panels.Remove(this);
}
