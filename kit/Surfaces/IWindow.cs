namespace Corvane.Kit;

/// <summary>A window or panel that opens over the world and closes again.</summary>
public interface IWindow
{
    /// <summary>Called when the player clicks the close button or presses Escape. Null if the player can't close the window.</summary>
    Action? Closing { get; }

    Tween Open();

    Tween Close();
}
