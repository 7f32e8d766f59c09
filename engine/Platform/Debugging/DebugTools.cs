namespace Engine;

/// <summary>Panels for developers, drawn over everything. Costs nothing while none is open.</summary>
public sealed class DebugTools : IDisposable
{
    readonly List<DebugPanel> _panels = [];
    readonly DebugLines _lines = new();
    DebugScreen? _screen;

    public bool IsOpen { get; set; }
    public float Scale { get; set; } = 1;

    /// <summary>Null is that of labels. Until there is one, panels have a plain face without Cyrillic letters.</summary>
    public FontFace? Font { get; set; }

    /// <summary>Adds a panel until the result is disposed. A panel that throws is logged and closed; the others go on.</summary>
    /// <param name="title">No other open panel has it.</param>
    /// <param name="draw">Called once a frame.</param>
    /// <param name="place">Where it stays, for the size of the screen. Null hides it for now. Without this, it is a window that can be moved.</param>
    public IDisposable Add(string title, Action<DebugGui> draw, Func<Vector2, DebugPlace?>? place = null)
    {
        var panel = new DebugPanel(title, draw, place, _panels);
        _panels.Add(panel);
        return panel;
    }

    /// <summary>Draws a line in the world for some time.</summary>
    public void Line(Vector3 from, Vector3 to, Color color, float seconds = 0) => _lines.Add(from, to, color, seconds);

    /// <summary>Also those of long lists that can't be seen: tests press them without scrolling.</summary>
    internal bool DrawsAllRows { get; set; }

    /// <summary>The panels that are shown get the player's input first. Null while there is none.</summary>
    internal DebugScreen? Screen => _screen is { IsShown: true } ? _screen : null;

    /// <summary>Asks the open panels what they show now.</summary>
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
