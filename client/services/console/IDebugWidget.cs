namespace Corvane.Services;

/// <summary>A component with a panel in the developers' console. The console finds it by itself, wherever it stands.</summary>
public interface IDebugWidget
{
    /// <summary>False leaves the panel out.</summary>
    bool DebugEnabled { get; }

    /// <summary>Draws the panel. Called once a frame while the console is open.</summary>
    void DebugGUI(DebugGui gui);
}
