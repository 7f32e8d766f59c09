namespace Engine;

/// <summary>Panels for developers, drawn over everything. Costs nothing while none is open.</summary>
public sealed class DebugTools : IDisposable
{
    readonly List<DebugPanel> _panels = [];
    readonly DebugLines _lines = new();
    DebugScreen? _screen;

    public bool IsOpen { get; set; }
    public float Scale { get; set; } = 1;

    /// <summary>Adds a panel until the result is disposed. A panel that throws is logged and closed; the others go on.</summary>
    public IDisposable Add(string title, Action<DebugGui> draw)
    {
        var panel = new DebugPanel(title, draw, _panels);
        _panels.Add(panel);
        return panel;
    }

    /// <summary>Draws a line in the world for some time.</summary>
    public void Line(Vector3 from, Vector3 to, Color color, float seconds = 0) => _lines.Add(from, to, color, seconds);

    /// <summary>The panels that are shown get the player's input first. Null while there is none.</summary>
    internal DebugScreen? Screen => _screen is { IsShown: true } ? _screen : null;

    /// <summary>Asks the open panels what they show now.</summary>
    internal void Update()
    {
        _lines.Update();
        if (IsOpen && _panels.Count > 0)
            (_screen ??= new()).Show(_panels, Scale);
        else
            _screen?.Hide();
    }

    public void Dispose()
    {
        _lines.Dispose();
        _screen?.Dispose();
    }
}
