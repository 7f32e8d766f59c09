namespace Corvane.Services;

/// <summary>A component that has its own panel in the developers' console. The console finds such components automatically.</summary>
public interface IDebugWidget
{
    /// <summary>Whether the panel is visible.</summary>
    bool DebugEnabled { get; }

    /// <summary>Draws the panel. Called in each frame while the console is open.</summary>
    void DebugGUI(DebugGui gui);
}
