namespace Engine;

/// <summary>Draws the developer panels, and lines that developers use to mark points in the world. Costs no time while nothing is shown.</summary>
public sealed class DebugTools : IDisposable
{
    readonly List<DebugPanel> _panels = [];
    readonly DebugLines _lines = new();
    DebugScreen? _screen;

    public bool IsOpen { get; set; }
    public float Scale { get; set; } = 1;

    /// <summary>The font of the panels. If null, the panels use the default font of labels. Without any font, they can't show Cyrillic letters.</summary>
    public FontFace? Font { get; set; }

    /// <summary>Adds a panel. Dispose the result to remove it. A panel that throws an exception is removed, and the exception is logged.</summary>
    /// <param name="title">The title of the panel. Panels with the same title would share one window.</param>
    /// <param name="draw">Draws the content. Called in each frame while the panel is visible.</param>
    /// <param name="getPosition">Returns the fixed position for a screen size, or null to hide the panel. Without this, the panel is a movable window.</param>
    public IDisposable Add(string title, Action<DebugGui> draw, Func<Vector2, DebugPanelPosition?>? getPosition = null)
    {
        var panel = new DebugPanel(title, draw, getPosition, _panels);
        _panels.Add(panel);
        return panel;
    }

    /// <summary>Draws a line between two points in the world. With 0 seconds, it is visible for one frame.</summary>
    public void Line(Vector3 from, Vector3 to, Color color, float seconds = 0) => _lines.Add(from, to, color, seconds);

    /// <summary>Whether long lists also draw the rows that aren't visible, so that tests find the buttons in them.</summary>
    internal bool DrawsAllRows { get; set; }

    /// <summary>The open panels, which get mouse and keyboard input before the game does, but no touches. Null while no panel is open.</summary>
    internal DebugScreen? Screen => _screen is { IsShown: true } ? _screen : null;

    /// <summary>Draws the open panels, and the lines that were added with <see cref="Line"/>. Called once per frame.</summary>
    internal void Update()
    {
        _lines.Update();
        if (IsOpen && _panels.Count > 0)
            (_screen ??= new()).Show(_panels, Scale, (Font ?? FontFace.Default).Alive());
        else
            _screen?.Hide();
    }

    public void Dispose()
    {
        _lines.Dispose();
        _screen?.Dispose();
    }
}
