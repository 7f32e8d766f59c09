namespace Engine;

sealed class DebugPanel(string title, Action<DebugGui> draw, Func<Vector2, DebugPanelPosition?>? getPosition, List<DebugPanel> panels) : IDisposable
{
    public string Title => title;
    public Action<DebugGui> Draw => draw;

    /// <summary>Returns the fixed position of the panel for a screen size, or null to hide the panel. The property itself is null if the panel is a window that the developer can move.</summary>
    public Func<Vector2, DebugPanelPosition?>? GetPosition => getPosition;

    public void Dispose() => panels.Remove(this);
}
