namespace Corvane.Kit;

/// <summary>A window or panel that opens over the world and closes again. Unless it has its own animations, it needs a <see cref="WindowMotion"/>.</summary>
public interface IWindow
{
    SceneObject Object { get; }

    /// <summary>Called when the player clicks the close button or presses Escape. If null, Escape counts as a click outside the window.</summary>
    Action? Closing { get; }

    Tween Open() => Object.Get<WindowMotion>()!.Open();

    Tween Close() => Object.Get<WindowMotion>()!.Close();
}
