namespace Engine;

sealed class DebugPanel(string title, Action<DebugGui> draw, Func<Vector2, DebugPanelPosition?>? getPosition, List<DebugPanel> panels) : IDisposable
{
    public string Title => title;
    public Action<DebugGui> Draw => draw;

    /// <summary>Returns the panel's position for a screen size, or null to hide the panel.</summary>
    /// <remarks>The property itself is null if the panel is a window that the developer can move.</remarks>
    public Func<Vector2, DebugPanelPosition?>? GetPosition => getPosition;

    public void Dispose() => panels.Remove(this);
}
